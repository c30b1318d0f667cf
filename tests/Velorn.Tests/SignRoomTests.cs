/*
 * Finds the text keys behind each label and tries the text of each key in every language that has
 * a file, measuring whether it shrinks too far or sticks out. A label with words is matched by its
 * English text, an empty one by its path in filledLater. The second test changes the language on
 * every frame and compares each localised label with the text of its key.
 */
using System.Text.RegularExpressions;
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Puts every language's text onto each page, card and sign that shows an English one.</summary>
public sealed class SignRoomTests : GameTest
{
    /// <summary>The smallest part of its size to which a text may shrink.</summary>
    private const float Smallest = 0.7f;

    /// <summary>What shows many texts, one after the other, and begins empty.</summary>
    private static readonly (string Place, Regex Keys)[] filledLater =
    [
        ("/Notice/Text", new("^Notification_")), ("/Card/Text", new("_Layer_Mobile")), ("/Objective/Text", new("^Task")),
        ("/Achievement/Text", new("^Achievement_.*(?<!_Text)$")),
        ("/Subtitles/Text", new("^(Dialog|Respawn|Bridge|Recording\\d+_\\d$|BonusRecording|Pandora|Player|WhatsThis|Hanging|Recording)")),
        ("/Interaction sign/Text", new("^(Grab|Drop|Insert|Remove|Activate|Touch|CallLift|Pickup|Open|Rotate|Cut|Repair|RestartGenerator|TurnOn)$")),
    ];

    [Theory]
    [InlineData("Menu")]
    [InlineData("Level1")]
    [InlineData("Level2")]
    [InlineData("Level3")]
    [InlineData("Level4")]
    [InlineData("Level5")]
    [InlineData("Bonus")]
    public void SignsHoldTheTextOfEveryLanguage(string scene)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(scene);
        PassFrames(3);

        var english = Read(Localisation.English);
        // Several keys may share one English text; the lookup keeps them all, and each is tried.
        // Texts without a letter are left out.
        var keys = english.Where(text => text.Value.Any(char.IsLetter)).ToLookup(text => text.Value, text => text.Key);
        // The array fixes labels and keys while the labels still show English. A lazy query would
        // later look up a text already replaced.
        var labels = World.All<Label>(includeInactive: true).Select(label => (Label: label, Keys: KeysOf(label))).Where(one => one.Keys.Length > 0).ToArray();
        var faults = new List<string>();
        foreach (var language in Localisation.Languages.Where(language => File.Exists(Assets.PathOf($"Texts/{language}.txt"))))
        {
            var texts = Read(language);
            foreach (var (label, shown) in labels)
            {
                var original = label.Text;
                // The English text sets the measure: if it is already larger than its label,
                // others may be as large.
                var (size, room) = (label.ShrunkSize, Vector2.Max(label.TextSize, new(label.Width, label.Height)));
                foreach (var text in shown.Where(texts.ContainsKey).Select(key => texts[key]).Distinct())
                {
                    label.Text = text;
                    // At a font size of 40 a text may shrink to 28. Where the English one already
                    // shrinks to 24, 24 is the limit.
                    if (label.ShrunkSize < MathF.Min(size, label.FontSize * Smallest))
                        faults.Add($"{label.Path}: \"{text}\" shrinks from {label.FontSize:0} to {label.ShrunkSize:0} ({label.Width:0} x {label.Height:0})");
                    else if (label.TextSize.X > room.X + 1 || label.TextSize.Y > room.Y + label.FontSize)
                        faults.Add($"{label.Path}: \"{text}\" sticks out, {label.TextSize:0} of {room:0}");
                }
                // The next language must start from the English text again, as the size and room
                // are measured from it.
                label.Text = original;
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));
        Assert.NotEmpty(labels);
        // A place in filledLater that matches no label would otherwise drop out unnoticed, for
        // instance after an object is renamed.
        if (scene == "Level1")
            Assert.All(filledLater, one => Assert.Contains(labels, found => found.Label.Object.Path.EndsWith(one.Place, StringComparison.Ordinal)));

        string[] KeysOf(Label label) => label.Text.Length > 0 ? [.. keys[label.Text]]
            : [.. filledLater.Where(one => label.Object.Path.EndsWith(one.Place, StringComparison.Ordinal)).SelectMany(one => english.Keys.Where(key => one.Keys.IsMatch(key)))];
    }

    [Fact]
    public void EverySignFollowsTheChosenLanguage()
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Menu);
        // At any moment, also while the menu is being put together.
        for (var frame = 0; frame < 60; frame++)
        {
            // A change on every frame leaves a label a single frame to follow, and one that misses
            // it is caught at once.
            World.Texts.Choose(frame % 2 == 0 ? "German" : "French");
            PassFrames(1);
            AssertAllFollow();
        }

        // Passes when no sign is there yet, so the first frames of the menu do no harm.
        void AssertAllFollow() =>
            Assert.All(World.All<LocalisedLabel>(), sign => Assert.Equal(World.Texts.Get(sign.Key), sign.Get<Label>()!.Text));
    }

    private static Dictionary<string, string> Read(string language)
    {
        using var reader = TextFile.OpenAsset(language)!;
        return TextFile.Read(reader);
    }
}
