namespace Velorn.Game.Foundation;

/// <summary>Flags and vectors in the save. Vectors have other keys than those of VelornSave.</summary>
public static class PreferenceExtensions
{
    public static void SetBool(string key, bool valueToSet) => VelornSave.SaveKey(key, valueToSet ? 1 : 0, true);

    public static bool GetBool(string key) => VelornSave.GetInt(key, 0, true) == 1;

    public static void SetVector3(string key, Vector3 valueToSet)
    {
        VelornSave.SaveKey(key + "_X", valueToSet.X, true);
        VelornSave.SaveKey(key + "_Y", valueToSet.Y, true);
        VelornSave.SaveKey(key + "_Z", valueToSet.Z, true);
    }

    public static Vector3 GetVector3(string key) => new(
        VelornSave.GetFloat(key + "_X", 0, true),
        VelornSave.GetFloat(key + "_Y", 0, true),
        VelornSave.GetFloat(key + "_Z", 0, true));
}
