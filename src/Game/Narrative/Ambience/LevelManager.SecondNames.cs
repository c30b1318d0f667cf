namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class LevelManager
{
    public bool IsBlackSkybox() => isBlackSkybox;
    public void SetupFromSave(bool isBlackSkybox) => SetSky(isBlackSkybox);
}
