namespace Velorn.Game.Tests;

/// <summary>The forms in which values are saved: files of earlier versions hold them too.</summary>
public sealed class SaveKeyTests : GameTest
{
    [Theory]
    [InlineData(0.5f, "0.5")]
    [InlineData(1f / 3, "0.3333333")]
    [InlineData(0.0001f, "0.0001")]
    [InlineData(0.00001f, "1E-05")]
    [InlineData(1234567f, "1234567")]
    [InlineData(10_000_000f, "1E+07")]
    [InlineData(-2f, "-2")]
    public void NumbersAreWritten(float value, string text)
    {
        VelornSave.SaveKey("Key", value, true);
        Assert.Equal(text, VelornSave.GetString("Key", "", true));
    }

    [Theory]
    [InlineData("1,5", 15f)]
    [InlineData("(2)", -2f)]
    [InlineData(" 1E-05 ", 0.00001f)]
    [InlineData("word", 0f)]
    [InlineData("NaN", 0f)]
    [InlineData("-Infinity", 0f)]
    [InlineData("1E+99", 0f)]
    public void NumbersAreRead(string text, float value)
    {
        VelornSave.SaveKey("Key", text, true);
        Assert.Equal(value, VelornSave.GetFloat("Key", 9, true));
    }

    [Theory]
    [InlineData(" 7 ", 7)]
    [InlineData("-3", -3)]
    [InlineData("12.5", 0)]
    [InlineData("1,000", 0)]
    [InlineData("99999999999", 0)]
    public void WholeNumbersAreRead(string text, int value)
    {
        VelornSave.SaveKey("Key", text, true);
        Assert.Equal(value, VelornSave.GetInt("Key", 9, true));
    }

    [Fact]
    public void OnlyOneIsTrue()
    {
        Assert.True(VelornSave.GetBool("Key", true, true));
        foreach (var text in new[] { "Yes", "True", "true", "0" })
        {
            VelornSave.SaveKey("Key", text, true);
            Assert.False(VelornSave.GetBool("Key", true, true));
        }
        VelornSave.SaveKey("Key", true, true);
        Assert.True(VelornSave.GetBool("Key", false, true));
    }

    [Fact]
    public void PointsAndColoursAreSeveralKeys()
    {
        Assert.Equal(Vector3.One, VelornSave.GetVector3("Place", Vector3.One, true));
        Assert.Equal(Colour.White, VelornSave.GetColor("Tint", true));

        VelornSave.SaveKey("Place", new Vector3(1, 2, 3), true);
        Assert.Equal(new Vector3(1, 2, 3), VelornSave.GetLevelVector3("Place"));
        VelornSave.DeleteKey("Place_Z");
        Assert.Equal(new Vector3(1, 2, 0), VelornSave.GetVector3("Place", Vector3.One, true));

        VelornSave.SaveKey("Tint", 0.5f, true);
        Assert.Equal(new Colour(0.5f, 0, 0, 0), VelornSave.GetColor("Tint", true));

        PreferenceExtensions.SetVector3("Other", Vector3.One);
        Assert.Equal(Vector3.One, PreferenceExtensions.GetVector3("Other"));
        Assert.False(VelornSave.HasKey("Other"));
    }

    [Fact]
    public void ListsAreReadButNeverStored()
    {
        VelornSave.SaveKey("List", ["a", "b"], true);
        Assert.Empty(VelornSave.GetLevelStringList("List", "x"));
        VelornSave.SaveKey("List_LSContent", "a,,b", true);
        Assert.Equal(["a", "", "b"], VelornSave.GetLevelStringList("List", "x"));
        Assert.Equal("a,b", VelornSave.ConvertListToString(["a", "", "b"]));
    }

    [Fact]
    public void FamiliesOfKeysAreForgotten()
    {
        VelornSave.SaveKey("Level_3_OneTimeOnlyKinematic_Fall_Played", true, true);
        VelornSave.SaveKey("Level_4_OneTimeOnlyKinematic_Fall_Played", true, true);
        VelornSave.SaveKey("UpgradeComputer_Level2_PC_1", true, true);
        VelornSave.SaveKey("UpgradeComputer_Level2_PC_1_Up_2", true, true);
        Assert.Equal(1, VelornSave.GetUsedTerminalsCountForLevel(2));

        VelornSave.DeleteKinePlayedKeysForLevel(3);
        VelornSave.ResetAllUpgradeComputerUseStates();

        Assert.False(VelornSave.HasKey("Level_3_OneTimeOnlyKinematic_Fall_Played"));
        Assert.True(VelornSave.HasKey("Level_4_OneTimeOnlyKinematic_Fall_Played"));
        Assert.Equal(0, VelornSave.GetUsedTerminalsCountForLevel(2));
    }
}
