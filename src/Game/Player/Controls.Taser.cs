namespace Velorn.Game.Player;

/// <summary>The taser in the player's hand: taken out, put away, lost.</summary>
public sealed partial class Controls
{
    public GunController? gunController;
    public SceneObject? gun;
    public SceneObject? gunMesh;
    public LineRenderer? gunLineRenderer;

    /// <summary>The taser is out.</summary>
    public bool gunActivated;

    /// <summary>The player owns the taser.</summary>
    public bool gunPickedUp;
    public AudioClip? gunPickupSound;

    public void ActivateWeapon() { }

    public void DeactivateWeapon() { }

    internal void DeactivateGunNow() { }

    public void DeactivateWeaponInstant() { }

    public void HideWeapon() { }

    public void HideLaser() { }

    public void ShowLaser() { }

    public void LooseTazer() { }

    public void PlayTaserPickupSound() { }

    public void RequestExamineTaser() { }

    public void FirstSwitchTazed() { }

    internal void AccomplishFirstSwitchObjective() { }

    internal void ShowFirstObjectiveNow() { }

    public void SetTazerInTutorialMode(bool state) { }
}
