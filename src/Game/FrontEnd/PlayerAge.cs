namespace Velorn.Game.FrontEnd;

/// <summary>How old the player is by the year he gave: none, when he gave none that can be right.</summary>
public static class PlayerAge
{
    public static int? Now =>
        int.TryParse(GameProgress.BirthYear.Value, out var year) && year is > 1900 and < 3000 ? DateTime.Now.Year - year : null;
}

/// <summary>Shows some things only to those older than the limit, and others in their place to everybody else.</summary>
public sealed class ObjectBasedOnAge : Component
{
    public int ageLimit = 14;
    public SceneObject[] disableIfLowerThan = [];
    public SceneObject[] enableIfLowerThan = [];

    protected override void OnStart()
    {
        var isOlder = PlayerAge.Now > ageLimit;
        foreach (var one in disableIfLowerThan)
            one.SetActive(isOlder);
        foreach (var one in enableIfLowerThan)
            one.SetActive(!isOlder);
    }
}

/// <summary>Writes the player's age, or is not there when nobody knows it.</summary>
public sealed class PlayerAgeLabel : Component
{
    public Label? label;
    public string before = "", append = "";

    protected override void OnEnable()
    {
        if (PlayerAge.Now is { } age and not 0)
            label?.Text = before + age + append;
        else
            Object.SetActive(false);
    }
}

/// <summary>Writes what year it is out there.</summary>
public sealed class CurrentYearLabel : Component
{
    public Label? label;
    public string before = "", append = "";

    protected override void OnEnable() => label?.Text = before + DateTime.Now.Year + append;
}

/// <summary>Not for those older than the limit. Who has not said how old he is counts as young.</summary>
public sealed class DisableIfOlderThan : Component
{
    public int ageLimit = 14;

    protected override void OnEnable()
    {
        if (PlayerAge.Now > ageLimit)
            Object.SetActive(false);
    }
}

/// <summary>Only for those older than the limit.</summary>
public sealed class DisableIfYoungerThan : Component
{
    public int ageLimit = 14;

    protected override void OnEnable()
    {
        if (!(PlayerAge.Now > ageLimit))
            Object.SetActive(false);
    }
}
