/*
 * Runs one background scene load at a time, with a routine that checks each frame whether the
 * scene may be shown. LoadSceneAsync withdraws any earlier permission, so ActivateAsyncScene has
 * to be called after it.
 */
namespace Velorn.Game.Foundation;

/// <summary>Loads a scene in the background and shows it when allowed.</summary>
public sealed partial class VelornSave
{
    private SceneLoad? aSyncSceneLoad;
    private Routine? loadSceneRoutine;
    private bool currentAsyncActivationAllowed;

    /// <summary>Real seconds until the loaded scene is shown.</summary>
    private float currrentAsyncActivationDelay;

    /// <summary>
    /// The permission is read before LoadSceneAsync clears it, so one given earlier turns into
    /// auto-load.
    /// </summary>
    public void PreLoadMenu() => LoadSceneAsync((int)GameScene.Menu, currentAsyncActivationAllowed);

    public void LoadSceneAsync(int _sceneIndex, bool _autoLoad)
    {
        StopRoutine(loadSceneRoutine);
        aSyncSceneLoad = World.Scenes.LoadInBackground(_sceneIndex, _autoLoad);
        currentAsyncActivationAllowed = false;
        currrentAsyncActivationDelay = 0;
        Log.Info($"Request Async Scene Load | Index: {_sceneIndex} | Auto-Load: {_autoLoad}");
        loadSceneRoutine = StartRoutine(ShowWhenAllowed(aSyncSceneLoad));
    }

    public void ActivateAsyncScene(float delay)
    {
        Log.Info("Request to activate async loaded scene!");
        currrentAsyncActivationDelay = delay;
        currentAsyncActivationAllowed = true;
    }

    private IEnumerator<Wait> ShowWhenAllowed(SceneLoad load)
    {
        while (load is { IsDone: false, IsDropped: false })
        {
            if (currentAsyncActivationAllowed && load.Progress >= SceneManager.ReadyToActivate)
            {
                // The delay runs only once the scene is both allowed and ready; loading time
                // doesn't count towards it.
                currrentAsyncActivationDelay -= Time.RealDelta;
                // A delay of 0 passes on the first frame that takes time: 0 - 0.016 is below 0.
                // The |= preserves an activation already allowed by auto-load.
                load.AllowActivation |= currrentAsyncActivationDelay < 0;
            }
            yield return Wait.NextFrame;
        }
    }
}
