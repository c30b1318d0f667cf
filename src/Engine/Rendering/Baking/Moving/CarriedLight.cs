namespace Velorn.Engine.Rendering.Baking;

/// <summary>The light around a moving thing: its amount for each colour, and its main direction.</summary>
internal struct CarriedLight
{
    public Vector4 Red, Green, Blue;

    public void Add(Vector3 light, Vector3 way, float even, float aside)
    {
        var part = new Vector4(way * aside, even);
        Red += part * light.X;
        Green += part * light.Y;
        Blue += part * light.Z;
    }

    /// <summary>How much of it falls on a surface.</summary>
    public readonly Vector3 On(Vector3 normal)
    {
        var facing = new Vector4(normal, 1);
        return Vector3.Max(new Vector3(Vector4.Dot(Red, facing), Vector4.Dot(Green, facing), Vector4.Dot(Blue, facing)), Vector3.Zero);
    }

    public static CarriedLight Lerp(in CarriedLight from, in CarriedLight to, float part) => new()
    {
        Red = Vector4.Lerp(from.Red, to.Red, part),
        Green = Vector4.Lerp(from.Green, to.Green, part),
        Blue = Vector4.Lerp(from.Blue, to.Blue, part),
    };
}

/// <summary>What a moving object can see from its position. It is rarely computed anew, while the light is updated quickly.</summary>
internal sealed class Sight
{
    public const int Ways = 12;

    public readonly List<(BakedLamp Lamp, float Reach, Vector3 Way)> Lamps = [];

    /// <summary>Points on the walls around it.</summary>
    public readonly int[] Walls = new int[Ways];

    public Vector3 Place = new(float.MaxValue);
    public int Version = -1;
}
