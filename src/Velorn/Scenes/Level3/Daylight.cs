namespace Velorn.Scenes.Level3;

/// <summary>On whatever shines into a house from outside, or would be taken for that. It goes out with the sun.</summary>
internal sealed class Daylight : Component;

internal static class Daylights
{
    public static void IsDaylight(this SceneObject thing) => thing.Add<Daylight>();

    public static void IsDaylight(this Light light) => light.Object.IsDaylight();
}
