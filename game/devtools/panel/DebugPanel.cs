using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>Groups at the side, the options that match the search, and the console. It takes every key and click while the game goes on behind it.</summary>
sealed class DebugPanel(DebugOptionSet options) : View
{
    const string AllGroups = "All groups";
    const float SideWidth = 390, ListHeight = 570;
    public static readonly SKColor Teal = new(0xFF129399);

    Field search = null!;
    Box groups = null!;
    RowList<DebugOption> list = null!;
    string group = AllGroups;
    int chosen;

    public DebugOptionSet Options => options;
    public DebugOption? Chosen => list.Items.ElementAtOrDefault(chosen);

    /// <summary>It has had its first click, and wants a second.</summary>
    public DebugOption? Doubted { get; private set; }

    public static Label Words(string text, float size, SKColor colour) => ExternalText(text).Spoken().Sized(size).Coloured(colour).To(Side.Left);

    protected override void Created() => Object.AddBehind(new Shade());

    protected override Component Build()
    {
        search = Field(OptionRow.Width - 300, "", "Search", _ => Do(Chosen)).Named("search");
        search.Changed += _ => ShowMatches();
        search.KeyPressed += Steer;
        list = Rows(Matches(), OptionRow.Height, () => new OptionRow(this).Make()).Size(OptionRow.Width, ListHeight);
        return Column(Theme.Inner,
                Row(Theme.Inner,
                    Scroll(groups = Column(0, GroupRows())).Size(SideWidth, ListHeight + 98),
                    Column(12, Row(0, search, Words("Up, down, Enter", 26, Theme.SoftInk).To(Side.Middle).Wide(300)), list)),
                Part("console", new ConsoleView(SideWidth + Theme.Inner + OptionRow.Width)))
            .Pad(50, 46).On("panel").Holding(CloseButton(Close).At(1, 0, 24, -30));
    }

    Component?[] GroupRows() => Each(options.All.Select(option => option.Group).Distinct().Prepend(AllGroups), name =>
        Layers(Words(name, 26, name == group ? Theme.White : Theme.Ink).Wide(SideWidth - 32)).Pad(16, 0).Size(SideWidth, 46)
            .On(name == group ? Teal : default, round: 16).Tap(() => ShowGroup(name)).Named(name));

    void ShowGroup(string name)
    {
        group = name;
        groups.Refill(GroupRows);
        ShowMatches();
    }

    /// <summary>What bears the search in its name comes first, and actions before values: Enter mostly does what was meant.</summary>
    IEnumerable<DebugOption> Matches() => options.All.Where(option => (group == AllGroups || option.Group == group) && option.Matches(search.Text))
        .OrderBy(option => search.Text.Length == 0 ? (0, false) : (option.PlaceInName(search.Text), option.Kind != null));

    void ShowMatches()
    {
        (chosen, Doubted) = (0, null);
        list.Replace(Matches());
        list.ScrollTo(0);
    }

    void Steer(EditKey key)
    {
        if (key == EditKey.Back) Close();
        if (key is not (EditKey.Up or EditKey.Down) || list.Items.Count == 0) return;
        chosen = Math.Clamp(chosen + (key == EditKey.Up ? -1 : 1), 0, list.Items.Count - 1);
        Refresh();
        if (!list.IsVisible(chosen)) list.Show(chosen);
    }

    /// <summary>Somebody types here at all times, so no key reaches the game.</summary>
    protected override void LateFrame()
    {
        if (!Run.Get<Keys>().WantsText) search?.Activate();
    }

    public void Refresh() => list.Refresh();

    public void Do(DebugOption? action)
    {
        if (action is not { Kind: null }) return;
        Doubted = action.About.NeedsConfirmation && Doubted != action ? action : null;
        bool hides = Doubted == null && action.About.ClosesPanel && action.WhyNot == null;
        if (Doubted == null) Run.Watch(options.Do(action), action.Name);
        if (hides) Close();
        else Refresh();
    }
}
