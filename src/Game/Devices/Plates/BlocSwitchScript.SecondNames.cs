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

    public bool CurrentlyChecking() => currentlyChecking;
}
