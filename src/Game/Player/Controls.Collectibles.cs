namespace Velorn.Game.Player;

/// <summary>Secrets, colour packs, event levels and the bonus room.</summary>
public sealed partial class Controls
{
    public static ColorPack.ColorPackType lastColorPackPickedUp = ColorPack.ColorPackType.TOTAL_COLORS;
    public static bool endlessMode;

    public SceneObject? finalPandoraBox;

    public void OnSecretPumpkingPickup(SecretPumpkin _pickedUp) { }

    public void OnSecretSantaPickup(SecretSanta _pickedUp) { }

    internal void HideHWTuto() { }

    internal void HideXMASTuto() { }

    public void OnColorPackPickup(ColorPack _collectedPack) { }

    public static void ForceUnlockColor(ColorPack.ColorPackType _typeToUnlock) { }

    public static bool IsInHalloweenEvent() => HalloweenManager.Instance.Exists();

    public static bool IsInXmasEvent() => XmasManager.Instance.Exists();

    internal void ShowHalloweenLB() { }

    internal void ShowXmasLB() { }

    public void SetEndlessMode(bool _newState) { }

    /// <summary>Grows the story's flower in front of the player.</summary>
    public void SpawnFlower() { }

    public void BonusRecording1() { }

    public void BonusRecording2() { }

    public void SaveWallpaperToGallery() { }

    public void SaveWallpaper2ToGallery() { }

    public void SaveWallpaper3ToGallery() { }

    public void SaveWallpaper4ToGallery() { }

    public void DownloadSoundtrack() { }

    public void RemoveAvoidPlayerOnPandora() { }

    internal void SwitchLevel1Music() { }

    internal void PlayPadoraBoxHint() { }
}
