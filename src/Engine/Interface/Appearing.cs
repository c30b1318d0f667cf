namespace Velorn.Engine.Interface;

/// <summary>
/// Fades objects of a page in and out, in real time, so it also works while the game is paused.
/// The last request counts. An object with several widgets needs a
/// <see cref="Panel"/> of its own.
/// </summary>
public static class Appearing
{
    /// <summary>Switches the object on and fades it in from where it is.</summary>
    public static void Appear(this SceneObject thing, float seconds = Theme.Fade, float alpha = 1)
    {
        var isNew = !thing.Active;
        thing.SetActive(true);
        var fade = thing.TweenAlpha(alpha, seconds);
        if (!isNew)
            return;
        fade.From = 0;
        fade.Restart();
    }

    /// <summary>Fades the object out and switches it off.</summary>
    public static void Disappear(this SceneObject thing, float seconds = Theme.Fade)
    {
        if (seconds <= 0 || !thing.ActiveInHierarchy)
        {
            if (thing.Get<AlphaTween>() is { } fade)
                fade.Enabled = false;
            thing.SetActive(false);
            return;
        }
        FadeOut(thing, seconds);
    }

    /// <summary>In a method of its own, because a lambda allocates as soon as its method is entered.</summary>
    private static void FadeOut(SceneObject thing, float seconds) => thing.TweenAlpha(0, seconds).Then(() => thing.SetActive(false));
}
