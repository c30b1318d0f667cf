/*
 * Gives simple access to the aiming and ammo state that the class keeps elsewhere, and can clear
 * the shot marks or hide the taser's picture. The distance methods answer 100 when nothing is
 * aimed at, with a zero aimed point counting as none.
 */
namespace Velorn.Game.Player;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class GunController
{
    public bool IsAiming() => m_isAiming;
    public bool IsAimedForcedToggledOn() => aimingToggleOn;
    public float GetCurrentAmmo() => currentAmmo;
    public float GetMaxAmmo() => maxAmmo;
    public void SetMaxAmmo(float newMaxAmmo) => maxAmmo = newMaxAmmo;

    public static void DestroyAllImpacts()
    {
        foreach (var mark in World.Current.All<Impact>(includeInactive: true))
        {
            // The template has to survive, because TakeImpact copies it for new marks.
            if (mark != Instance?.impact)
                mark.Delete();
        }
    }

    public Vector3 GetCurrentAimedPoint() => currentAimedAtPoint;

    public float GetCurrentAimingDistanceFromTaserOrigin() =>
        currentAimedAtPoint == Vector3.Zero || origin == null ? 100 : Vector3.Distance(origin.Position, currentAimedAtPoint);

    /// <summary>Ignores glass.</summary>
    public float GetCurrentAimingDistanceFromCamera()
    {
        if (isAimingAtEmptySpace || currentAimedAtPoint == Vector3.Zero || PlayerView.Instance is not { } view)
            return 100;
        // A pane counts as 2 farther away than it is: one at distance 5 gives 7.
        var isPane = currentlyAimedTarget.Exists()
            && (currentlyAimedTarget.Layer == GameLayers.Glass || currentlyAimedTarget.Name.Contains("Fenetre"));
        return Vector3.Distance(view.Camera.Object.Position, currentAimedAtPoint) + (isPane ? 2 : 0);
    }

    /// <summary>Hides or shows the taser at once.</summary>
    public void HideTaser(bool state)
    {
        // Switches off the camera that draws the taser, not the component, so its frame code keeps
        // running.
        if (!isPreviewTaser && gunCamera.Exists())
            gunCamera.Enabled = !state;
    }
}
