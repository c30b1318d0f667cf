using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>A question or a notice, to be asked over the open page: see <see cref="Questions"/>.</summary>
/// <param name="Title">Its text key. If the pop-up has a custom element of that name, it replaces the content.</param>
public sealed record Question(string Title, string Content)
{
    public MenuController.UIContext Context { get; init; } = MenuController.UIContext.QUESTION;

    /// <summary>The last one is highlighted first, so that what can't be undone is never the default.</summary>
    public List<Command> Buttons { get; init; } = [Command.YES, Command.NO];

    /// <summary>Called on "yes".</summary>
    public Action? Agreed { get; init; }

    /// <summary>Called on "no", "back" and Escape, but not when the question goes together with its page.</summary>
    public Action? Refused { get; init; }

    /// <summary>Highlighted again afterwards.</summary>
    internal SceneObject? RaisedBy { get; init; }
}
