namespace Velorn.Game.Tests;

public sealed class SmallComponentTests : GameTest
{
    [Fact]
    public void AnObjectFollowsAnotherAndComesBackAsItWasAtFirst()
    {
        var driven = new SceneObject("Driven", active: false);
        var driver = new SceneObject("Driver");
        driver.Add<ObjectStateSync>(sync => sync.objectGO = driven);

        driven.SetActive(true);
        driver.SetActive(false);
        Assert.False(driven.Active);
        driver.SetActive(true);
        Assert.False(driven.Active);

        driver.Destroy();
        PassFrames(1);
        Assert.False(driven.Exists());
    }

    [Fact]
    public void ASingletonKeepsTheFirstOfTwoAndElseComesFromItsTemplate()
    {
        var first = new SceneObject("First").Add<OneOfAKind>();
        var second = new SceneObject("Second").Add<OneOfAKind>();
        Assert.Same(first, OneOfAKind.GetInstance());
        Assert.False(second.Exists());

        first.Object.DestroyNow();
        Assert.Null(OneOfAKind.GetInstance());
        AddTemplate<OneOfAKind>("Templates/SingletonsOne");
        var made = OneOfAKind.GetInstance();
        Assert.Equal("One", made?.Object.Name);
        Assert.True(made!.Object.IsKept);
    }

    [Fact]
    public void VolumesForwardWhatIsSwitchedOn()
    {
        var target = new SceneObject("Target");
        var seen = target.Add<Witness>();
        var volume = new SceneObject("Volume").Add<ForwardTriggerCollision>(forward =>
        {
            forward.target = target;
            forward.triggerExit = false;
        });
        var visitor = new SceneObject("Visitor").Add<BoxCollider>();

        volume.Object.Send("OnTriggerEnter", visitor);
        volume.Object.Send("OnTriggerExit", visitor);

        Assert.Equal(["enter"], seen.Calls);
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("null", null)]
    [InlineData(" -12 and more", -12L)]
    [InlineData("2.5", 2.5)]
    [InlineData("true", true)]
    [InlineData("\"a\\u00e9\\n\"", "aé\n")]
    public void JsonGivesPlainValues(string text, object? value) => Assert.Equal(value, JSONUtility.FromJSON(text));

    [Fact]
    public void JsonGivesListsAndDictionaries()
    {
        var table = Assert.IsType<Dictionary<string, object?>>(JSONUtility.FromJSON("{\"a\": [1, 2.5], \"b\": {\"c\": null}}"));
        Assert.Equal([1L, 2.5], Assert.IsType<List<object?>>(table["a"]));
        Assert.Null(Assert.IsType<Dictionary<string, object?>>(table["b"])["c"]);
    }

    [Theory]
    [InlineData("{\"a\": ")]
    [InlineData("nope")]
    [InlineData("\"\\ud800\"")]
    public void BrokenJsonIsLogged(string text)
    {
        ExpectsErrors = true;
        Assert.Null(JSONUtility.FromJSON(text));
        Assert.Equal(1, Log.ErrorCount);
    }

    [Template("One")]
    private sealed class OneOfAKind : Singleton<OneOfAKind>;

    private sealed class Witness : Component
    {
        public readonly List<string> Calls = [];

        protected override void OnTriggerEnter(Collider other) => Calls.Add("enter");

        protected override void OnTriggerExit(Collider other) => Calls.Add("exit");
    }
}
