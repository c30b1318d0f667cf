namespace Velorn.Game.Foundation;

/// <summary>The game's layers. Carried objects neither push the player nor hold him up.</summary>
public static class GameLayers
{
    public static readonly int Player = Layers.Define("Player");

    /// <summary>What the player carries.</summary>
    public static readonly int ActiveElement = Layers.Define("ActiveElement");
    public static readonly int Glass = Layers.Define("Glass");
    public static readonly int TransparentFX = Layers.Define("TransparentFX");
    public static readonly int IgnoredByMap = Layers.Define("IgnoredByMap");
    public static readonly int IgnoredByMap2 = Layers.Define("IgnoredByMap2");
    public static readonly int IgnoredByMapAndGlass = Layers.Define("IgnoredByMapAndGlass");
    public static readonly int PlayerCollisionOnly = Layers.Define("PlayerCollisionOnly");
    public static readonly int LightGroup1 = Layers.Define("LightGroup1");
    public static readonly int LightGroup2 = Layers.Define("LightGroup2");

    /// <summary>The taser and the hand around it, which a camera of their own draws over the world.</summary>
    public static readonly int Taser = Layers.Define("Taser");

    /// <summary>Marks around targets, for the aim assist alone.</summary>
    public static readonly int AutoAim = Layers.Define("AutoAim");

    /// <summary>Pieces of what is broken: they lie about, but nobody stumbles over them.</summary>
    public static readonly int Debris = Layers.Define("Debris");

    /// <summary>What an explosion throws about. It must not catch the shot that was meant for something behind it.</summary>
    public static readonly int Shrapnel = Layers.Define("Shrapnel");

    /// <summary>What the player can stand on.</summary>
    public static readonly int Ground = Layers.Hittable & ~(1 << Player | 1 << ActiveElement | 1 << TransparentFX | 1 << Taser | 1 << AutoAim | 1 << Debris | 1 << Shrapnel);

    /// <summary>What the player's look meets: things to use, and what hides them.</summary>
    public static readonly int Looked = Layers.Hittable & ~(1 << Player | 1 << ActiveElement | 1 << Taser | 1 << AutoAim | 1 << Debris | 1 << Shrapnel);

    /// <summary>What stops a shot of the taser. What only holds people back lets it through.</summary>
    public static readonly int Shot = (Looked | 1 << Debris) & ~(1 << PlayerCollisionOnly);

    /// <summary>What a tap on the screen can mean.</summary>
    public static readonly int Tapped = Looked | 1 << ActiveElement | 1 << Taser;

    /// <summary>Tells a new world which layers pass through each other.</summary>
    public static void Apply(PhysicsWorld physics)
    {
        physics.IgnoreLayers(Player, ActiveElement);
        physics.IgnoreLayers(Player, Debris);
        physics.IgnoreLayers(Player, Shrapnel);
        for (var layer = 0; layer < 32; layer++)
        {
            physics.IgnoreLayers(Taser, layer);
            physics.IgnoreLayers(AutoAim, layer);
        }
    }
}
