namespace Velorn.Game.Services;

/// <summary>Lets the player rate the game in a shop. Answers come in a later frame, with an error or null.</summary>
public interface IReviews
{
    void Request(Action<object?, string?> answer);

    void Show(object card, Action<string?> answer);
}

/// <summary>For editions without a shop.</summary>
public sealed class NoReviews : IReviews
{
    public void Request(Action<object?, string?> answer) => Answers.Later(() => answer(null, "Unavailable"));

    public void Show(object card, Action<string?> answer) => Answers.Later(() => answer("Unavailable"));
}

/// <summary>Requests the shop's rating form first and shows it later. A form can be used once.</summary>
public sealed class GooglePlayReviewManager : Component
{
    public static GooglePlayReviewManager? Instance;
    public static bool autoShowWhenReady;

    public IReviews reviews = new NoReviews();

    private object? card;
    private bool isRequesting, isShowing;

    protected override void OnStart() => Instance = this;

    /// <summary>After an error there are no further requests in this run.</summary>
    public static void PrepareRequestReview(bool autoShowWhenReady)
    {
        if (!Instance.Exists() || Instance.isRequesting)
            return;
        GooglePlayReviewManager.autoShowWhenReady = autoShowWhenReady;
        Log.Info("Request prepare for in app review");
        Instance.isRequesting = true;
        Instance.reviews.Request(Instance.OnRequested);
    }

    public static void ShowReviewNow()
    {
        if (!Instance.Exists() || Instance.isShowing || Instance.card is not { } card)
            return;
        Log.Info("Show in app review now");
        Instance.isShowing = true;
        Instance.reviews.Show(card, Instance.OnShown);
    }

    private void OnRequested(object? answered, string? error)
    {
        if (error != null)
        {
            Log.Info("Review request error: " + error);
            return;
        }
        (card, isRequesting) = (answered, false);
        if (autoShowWhenReady)
            ShowReviewNow();
    }

    private void OnShown(string? error)
    {
        (card, isShowing) = (null, false);
        if (error != null)
            Log.Info("Review showing error: " + error);
    }
}
