namespace Velorn.Game.Player;

/// <summary>What the player carries, and the cardboard boxes he kicked and shot.</summary>
public sealed partial class Controls
{
    public BlocScript? currentActiveBloc;
    public bool playerHasBloc;
    public bool hasLog;
    public bool hasPandoraBox;
    public bool hasBlowTorch;

    public void SetActiveBloc(BlocScript? newBloc) => currentActiveBloc = newBloc;

    public void SetPlayerHasBloc(bool state) => playerHasBloc = state;

    public void SetHasPandoraBox(bool state) => hasPandoraBox = state;

    public void SetHasLog(bool state) => hasLog = state;

    public void HasBlowTorch(bool state) => hasBlowTorch = state;

    public void OnKickCardboardBox(string _id) { }

    public void OnCardboardBoxDestroyedByLaser(string _id) { }
}
