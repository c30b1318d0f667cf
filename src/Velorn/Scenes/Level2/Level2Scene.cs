namespace Velorn.Scenes.Level2;

/// <summary>
/// Chapter 2: through the workshop where cells are made, from the bottom of a lift to daylight. Each room begins where the
/// one before it ends.
/// </summary>
public sealed class Level2Scene : Scene
{
    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("414A4A"), Palette.Hex("1E1510"), 0.011f);
        air.Exposure = 0.72f;

        var level = new SceneObject(world, "LevelDesign");
        var way = LiftHouse.Build(level);
        way = MovingFloors.Build(level, way);
        way = Stamping.Build(level, way);
        way = HangingCells.Build(level, way);
        way = Regulator.Build(level, way);
        way = MusicBox.Build(level, way);
        way = FirstFlight.Build(level, way);
        way = Draughts.Build(level, way);
        way = LightForTheDoor.Build(level, way);
        Kiln.Build(level, way);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Workshop.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/Works.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/WorkshopDynamic.ogg");
            player.view.Camera.FarPlane = 160;
        });
    }
}
