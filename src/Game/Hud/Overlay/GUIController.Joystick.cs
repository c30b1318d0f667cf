namespace Velorn.Game.Hud;

public sealed partial class GUIController
{
    public enum JoystickType { Movement, Camera }

    /// <summary>An on-screen joystick. Positions are in screen pixels from the bottom left.</summary>
    public sealed class Joystick
    {
        public JoystickType type;
        public bool enabled = true;

        /// <summary>It is shown and follows a finger.</summary>
        public bool drawing;

        /// <summary>Game seconds since it appeared.</summary>
        public float displayedFor;

        public bool acceptVerticalMovement;

        /// <summary>How far a finger must move along an axis before it counts, as a part of the radius.</summary>
        public float verticalTriggerValue = 0.1f;

        public bool acceptHorizontalMovement;
        public float horizontalTriggerValue = 0.1f;

        /// <summary>Where the touch began.</summary>
        public Vector2 centerPos;

        /// <summary>Where the finger is now.</summary>
        public Vector2 dynamicPos;

        public Vector2 lastCenterPos;
        public Vector2 lastDynamicPos;
        public Vector2 deltaFromCenter;
        public Vector2 deltaFromLastDynamicPos;
        public Vector2 linePos;
        public float lineAngle;
        public float dynamicRadius = 20;
        public float fadeInSpeed = 20;
        public float fadeOutSpeed = 20;
        public float scaleCenter = 1;
        public float scaleDynamic = 1;
        public float scaleLine = 1;
        public float delayBeforeHide = 0.5f;
        public Vector2 deadzone;
        public float currentAlpha;
        public bool hiding;
        public float fullAlpha = 1;
        public float hiddenAlpha;

        /// <summary>The finger's movement since the last frame.</summary>
        public Vector2 GetDeltaFromLastDynamicPos() =>
            drawing && !DeviceInUse.ReplacesTouch && Controls.Instance != null ? deltaFromLastDynamicPos : Vector2.Zero;

        /// <summary>Starts following a finger. A point at zero switches the stick off.</summary>
        public void Show(Vector2 rawPos)
        {
            displayedFor = 0;
            centerPos = rawPos;
            if (!DeviceInUse.ReplacesTouch)
            {
                drawing = true;
                hiding = false;
                deltaFromCenter = Vector2.Zero;
            }
            if (rawPos.LengthSquared() < 1e-10f)
                hiding = drawing = false;
        }

        /// <summary>Fades the stick out. A camera stick disappears at once.</summary>
        public void Hide()
        {
            HideNow();
            if (type == JoystickType.Camera)
                drawing = hiding = false;
        }

        public void HideNow()
        {
            displayedFor = 0;
            hiding = true;
        }

        /// <summary>Updates the finger's position.</summary>
        internal void Follow(Vector2 finger)
        {
            lastDynamicPos = dynamicPos;
            dynamicPos = finger;
            // No movement in the first and last frame of a touch, when there is no previous position.
            deltaFromLastDynamicPos = lastDynamicPos.LengthSquared() < 1e-10f || dynamicPos.LengthSquared() < 1e-10f
                ? Vector2.Zero
                : dynamicPos - lastDynamicPos;
        }

        /// <summary>An axis counts once the finger has moved far enough along it.</summary>
        internal void OpenAxes()
        {
            if (hiding)
                return;
            var way = Vector2.Abs(centerPos - dynamicPos) / dynamicRadius;
            acceptVerticalMovement |= way.Y > verticalTriggerValue;
            acceptHorizontalMovement |= way.X > horizontalTriggerValue;
        }

        internal void Measure(bool staysInside)
        {
            deltaFromCenter = dynamicPos - centerPos;
            if (!staysInside || deltaFromCenter.Length() <= dynamicRadius)
                return;
            deltaFromCenter *= dynamicRadius / deltaFromCenter.Length();
            dynamicPos = centerPos + deltaFromCenter;
        }

        /// <summary>Advances the fade. Called every frame, after the positions were updated.</summary>
        public void Update()
        {
            var frameTime = World.Current.Time.Delta;
            if (!drawing || DeviceInUse.ReplacesTouch)
            {
                displayedFor = 0;
            }
            else if (hiding)
            {
                displayedFor = 0;
                FadeOut(frameTime * fadeOutSpeed);
            }
            else
            {
                displayedFor += frameTime;
                if (currentAlpha < fullAlpha)
                    currentAlpha = MathF.Min(currentAlpha + frameTime * fadeInSpeed, fullAlpha);
            }
        }

        public void Reset()
        {
            SoftReset();
            hiding = false;
            linePos = Vector2.Zero;
            lineAngle = 0;
        }

        public void SoftReset()
        {
            ResetValuesOnDown();
            drawing = acceptVerticalMovement = acceptHorizontalMovement = false;
            currentAlpha = 0;
        }

        public void ResetValuesOnDown()
        {
            displayedFor = 0;
            centerPos = dynamicPos = lastCenterPos = lastDynamicPos = Vector2.Zero;
            deltaFromCenter = deltaFromLastDynamicPos = Vector2.Zero;
        }

        private void FadeOut(float amount)
        {
            if (currentAlpha <= hiddenAlpha)
                return;
            currentAlpha -= amount;
            if (currentAlpha >= hiddenAlpha)
                return;
            currentAlpha = hiddenAlpha;
            acceptVerticalMovement = acceptHorizontalMovement = false;
        }
    }
}
