namespace Velorn.Game.Gadgets;

public sealed partial class BridgeMinigameController
{
    /// <summary>One of the three buttons with its switch.</summary>
    public sealed class Button
    {
        private static readonly Colour locked = new(0.5f, 0.5f, 0.5f);

        public Sprite? sprite;
        public Engine.Interface.Button? button;
        public Label? label;

        /// <summary>The sign of the key.</summary>
        public Label? touchLabel;
        public Sprite? icon;

        /// <summary>Rotates while the button can be pressed.</summary>
        public Rotate? rotation;

        /// <summary>The object with the switch.</summary>
        public SceneObject? obj;
        public InterrupteurController? interrupteur;

        public bool IsShown => button is { Object.ActiveInHierarchy: true };

        public bool IsReady => button is { IsActiveAndEnabled: true };

        public void Initalize()
        {
            interrupteur = obj.Exists() ? obj.Get<InterrupteurController>() : null;
            if (interrupteur != null)
                (interrupteur.canBeUsed, interrupteur.activated) = (true, false);
            Free();
            Show(false);
            UpdateInteractionLabels();
        }

        public void UpdateInteractionLabels()
        {
            if (touchLabel == null)
                return;
            var hub = InputActionsSingleton.Instance;
            touchLabel.Text = DeviceInUse.IsAttachedController
                ? hub.SignOf(hub.playerActions.Submit)
                : "[22FF22]" + hub.SignOrTap(hub.playerActions.Interact);
        }

        /// <summary>The key's sign is only shown on the selected button.</summary>
        internal void ShowKeyIfChosen(SceneObject? chosen) =>
            touchLabel?.Object.SetActive(!DeviceInUse.IsAttachedController || chosen == button?.Object);

        internal void Show(bool state) => button?.Object.SetActive(state);

        internal void Lock() => SetReady(false);

        internal void Free() => SetReady(true);

        private void SetReady(bool isReady)
        {
            button?.Enabled = isReady;
            rotation?.Enabled = isReady;
            foreach (var part in (ReadOnlySpan<Widget?>)[sprite, label, touchLabel, icon])
                part?.Colour = isReady ? Colour.White : locked;
        }
    }
}
