namespace Velorn.Game.Foundation;

/// <summary>The game's physics layers. Carried objects don't collide with the player.</summary>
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

    /// <summary>The taser and the hand, drawn over the world by their own camera.</summary>
    public static readonly int Taser = Layers.Define("Taser");

    /// <summary>Targets for the aim assist only.</summary>
    public static readonly int AutoAim = Layers.Define("AutoAim");

    /// <summary>Debris of broken things. It does not block the player.</summary>
    public static readonly int Debris = Layers.Define("Debris");

    /// <summary>What reaches a little into a way. It hides what is behind it and stops shots, but does not block the player.</summary>
    public static readonly int Fringe = Layers.Define("Fringe");

    /// <summary>Flying debris of an explosion. It does not block shots.</summary>
    public static readonly int Shrapnel = Layers.Define("Shrapnel");

    /// <summary>What the player can stand on.</summary>
    public static readonly int Ground = Layers.Hittable & ~(1 << Player | 1 << ActiveElement | 1 << TransparentFX | 1 << Taser | 1 << AutoAim | 1 << Debris | 1 << Fringe | 1 << Shrapnel);

    /// <summary>What the player can look at: things to use, and what hides them.</summary>
    public static readonly int Looked = Layers.Hittable & ~(1 << Player | 1 << ActiveElement | 1 << Taser | 1 << AutoAim | 1 << Debris | 1 << Shrapnel);

    /// <summary>What stops a shot of the taser. Invisible walls don't.</summary>
    public static readonly int Shot = (Looked | 1 << Debris) & ~(1 << PlayerCollisionOnly);

    /// <summary>What one can't see through.</summary>
    public static readonly int Hiding = Shot & ~(1 << Glass | 1 << TransparentFX);

    /// <summary>What can be tapped on a touch screen.</summary>
    public static readonly int Tapped = Looked | 1 << ActiveElement | 1 << Taser;

    /// <summary>Tells a new world which layers collide.</summary>
    public static void Apply(PhysicsWorld physics)
    {
        physics.IgnoreLayers(Player, ActiveElement);
        physics.IgnoreLayers(Player, Debris);
        physics.IgnoreLayers(Player, Fringe);
        physics.IgnoreLayers(Player, Shrapnel);
        for (var layer = 0; layer < 32; layer++)
        {
            physics.IgnoreLayers(Taser, layer);
            physics.IgnoreLayers(AutoAim, layer);
        }
    }
}
