using Velorn.Game.Tests.Player;
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>The whole front-end over the plain levels of <see cref="LevelTest"/>, worked as a player does.</summary>
public abstract class MenuTest : LevelTest
{
    protected Context Shown => FrontEnd.m_uiContext;

    /// <summary>The text of the hovered button, or nothing.</summary>
    protected string Hovered => World.Interface.Hovered?.Name ?? "";

    protected void EnterMenu()
    {
        World.Scenes.Load(GameScene.Menu);
        PassFrames(1);
        Pass(1);
    }

    /// <summary>As after some play: there is something to go on with.</summary>
    protected static void SaveProgress(int level = 3, string checkpoint = "Room1")
    {
        VelornSave.SaveKey("Current_Level", level, true);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
    }

    protected void Tap(Key key)
    {
        Input.Press(key);
        PassFrames(2);
        Input.Release(key);
        PassFrames(2);
    }

    /// <summary>Goes down to a button and presses it.</summary>
    protected void Choose(string button, Action down, Action confirm)
    {
        for (var steps = 0; Hovered != button; steps++)
        {
            Assert.True(steps < 12, $"{button} is not to be reached, {Hovered} is hovered");
            down();
        }
        confirm();
        Pass(0.8f);
    }
}
