/*
 * Shows the menu items of one MenuPlace as rows with a title and, where there is one, a
 * description. AddLists makes an empty list, and AddLateRows later gives each item of the group a
 * row. Rows are never removed here: each has a condition that asks whether its item is offered at
 * the moment. A subclass supplies only the title and the place.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>A sub-menu of the main menu: everything offered in one place, each with a short description.</summary>
public abstract class GroupPage : ListPage
{
    /// <summary>
    /// Add returns false for an item that is already in the set, so AddLateRows can run repeatedly
    /// without making a second row.
    /// </summary>
    private readonly HashSet<MenuItem> itemsWithRow = [];

    public abstract MenuPlace Group { get; }

    protected override float RowGap => Theme.Gap;

    protected override void AddLists() => AddList(Title, _ => { });

    protected override void AddLateRows(int index)
    {
        // AllAt also returns items that aren't offered now. They get their row at once, and its
        // condition, which asks At, decides later whether it is offered.
        foreach (var item in FrontEnd.items.AllAt(Group))
        {
            if (itemsWithRow.Add(item))
                AddRow(Rows, item).OfferWhen(() => FrontEnd.items.At(Group).Contains(item));
        }
    }

    private static OptionRow AddRow(SceneObject list, MenuItem item)
    {
        var size = new Vector2(OptionRow.Size.X, 104);
        var row = list.AddCommand(item.Command, item.Text, size);
        var width = size.X - 4 * Theme.Gap;
        var title = row.Caption();
        (title.FontSize, title.Alignment, title.Width) = (Theme.HeadingSize, TextAlignment.Left, width);
        // A description comes from the item's function or from a text such as "NewGamePlus_About";
        // the function wins. With neither, the title stays in the middle.
        if (item.About != null || World.Current.Texts.Has(item.Text + "_About"))
        {
            // Makes room in the row's height of 104: the description, 36 high and centred at -26,
            // reaches from -44 to -8.
            title.Object.LocalPosition = new Vector3(0, 17, 0);
            var about = row.AddLabel("About", "", new Vector2(width, 36), new Vector2(0, -26), TextAlignment.Left);
            (about.FontSize, about.Overflow) = (Theme.SmallSize, TextOverflow.Shrink);
            if (item.About is { } tell)
                about.Object.Add<ToldText>(text => text.Tell = tell);
            else
                about.Reading(item.Text + "_About");
        }
        return row.Add<OptionRow>();
    }

    /// <summary>Looked up whenever its page opens.</summary>
    private sealed class ToldText : Component
    {
        public Func<string> Tell { get; set; } = () => "";

        /// <summary>
        /// Needs a Label on the same object, which AddRow provides.
        /// </summary>
        protected override void OnEnable() => Get<Label>()!.Text = Tell();
    }
}

/// <summary>Chapters, rounds, events: ways to play besides the story from its beginning.</summary>
public sealed class PlayPage : GroupPage
{
    public override string Title => "MorePlay";

    public override MenuPlace Group => MenuPlace.Play;
}

/// <summary>Rewards, recordings and achievements.</summary>
public sealed class CollectionPage : GroupPage
{
    public override string Title => "Collection";

    public override MenuPlace Group => MenuPlace.Collection;
}
