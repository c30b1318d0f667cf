namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class BlocSwitchScript
{
    public void SetOnMaterials() => ShowPressed(true);

    public void ForceActivate(SceneObject? _newBloc, bool fromSave)
    {
        ForceDown(_newBloc);
        if (fromSave)
            return;
        SetOnMaterials();
        m_audioSource?.Play(m_dropOnSound);
        RequestToCheckBlocSwitches();
    }

    public void ForceActivateWithoutEvents(SceneObject? _newBloc)
    {
        ForceDown(_newBloc);
        SetOnMaterials();
    }

    private void ForceDown(SceneObject? weight)
    {
        if (!activated)
            PlayFromEnd(1);
        activated = true;
        currentDroppedBloc = weight?.Get<BlocScript>() ?? currentDroppedBloc;
    }

    public bool CurrentlyChecking() => currentlyChecking;
}
