namespace Velorn.Game.Hud;

/// <summary>Full-screen colours: hurt, healed, black.</summary>
public sealed partial class GUIController
{
    public string HurtImage { get; private set; } = "Hurt";

    public bool IsFadingOut { get; private set; }

    public void SetHurtImage(string type) => HurtImage = type;

    public void ShowHurtImage() { }

    public void StartScreenFadeOut() => IsFadingOut = true;

    internal void ShowChapterText() { }

    internal void FadeInAtStart() { }
}
