namespace Velorn.Game.Devices;

/// <summary>A plate or a mark on the floor. What belongs there snaps to its middle when it is held near it, or is seen over it.</summary>
internal interface IAwaitsThing
{
    /// <summary>On the floor.</summary>
    Vector3 Middle { get; }

    /// <summary>One of its sides, to which things are aligned.</summary>
    Vector3 Side { get; }

    bool Awaits(BlocScript thing);
}
