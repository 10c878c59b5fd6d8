using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>
/// The developers' panel: the groups at the side, the options that match the search, and the console below. The game goes on behind it,
/// but the panel receives all keys and clicks.
/// </summary>
sealed class DebugPanel(DebugOptionSet options) : View
{
    const string AllGroups = "All groups";
    const float SideWidth = 390, ListHeight = 570;
    public static readonly SKColor Teal = new(0xFF129399);

    Field search = null!;
    Box groupList = null!;
    RowList<DebugOption> optionList = null!;
    string shownGroup = AllGroups;
    int selectedIndex;

    public DebugOptionSet Options => options;

    /// <summary>The highlighted option. The up and down keys move the highlight, and Enter runs the option.</summary>
    public DebugOption? Selected => optionList.Items.ElementAtOrDefault(selectedIndex);

    /// <summary>An action that was clicked once, and needs a second click because it can't be undone.</summary>
    public DebugOption? AwaitingConfirmation { get; private set; }

    public static Label TextLabel(string text, float size, SKColor colour) =>
        ExternalText(text).InSpeechFont().Sized(size).Coloured(colour).To(Side.Left);

    protected override void Created() => Object.AddBehind(new Shade());

    protected override Component Build()
    {
        search = Field(OptionRow.Width - 300, "", "Search", _ => RunOrAskToConfirm(Selected)).Named("search");
        search.Changed += _ => ShowMatches();
        search.KeyPressed += OnSearchKey;
        optionList = Rows(FindMatches(), OptionRow.Height, () => new OptionRow(this).Make()).Size(OptionRow.Width, ListHeight);
        return Column(Theme.Inner,
                Row(Theme.Inner,
                    Scroll(groupList = Column(0, GroupRows())).Size(SideWidth, ListHeight + 98),
                    Column(12, Row(0, search, TextLabel("Up, down, Enter", 26, Theme.SoftInk).To(Side.Middle).Wide(300)), optionList)),
                Part("console", new ConsoleView(SideWidth + Theme.Inner + OptionRow.Width)))
            .Pad(50, 46).On("panel").Holding(CloseButton(Close).At(1, 0, 24, -30));
    }

    Component?[] GroupRows() => Each(options.All.Select(option => option.Group).Distinct().Prepend(AllGroups), name =>
        Layers(TextLabel(name, 26, name == shownGroup ? Theme.White : Theme.Ink).Wide(SideWidth - 32)).Pad(16, 0).Size(SideWidth, 46)
            .On(name == shownGroup ? Teal : default, cornerRadius: 16).Tap(() => ShowGroup(name)).Named(name));

    void ShowGroup(string name)
    {
        shownGroup = name;
        groupList.Refill(GroupRows);
        ShowMatches();
    }

    /// <summary>
    /// The options of the shown group that match the search. Those whose name contains the searched text come first, and actions before
    /// values, so that Enter mostly runs what the developer wants.
    /// </summary>
    IEnumerable<DebugOption> FindMatches() => options.All
        .Where(option => (shownGroup == AllGroups || option.Group == shownGroup) && option.Matches(search.Text))
        .OrderBy(option => search.Text.Length == 0 ? (0, false) : (option.PositionInName(search.Text), !option.IsAction));

    void ShowMatches()
    {
        selectedIndex = 0;
        AwaitingConfirmation = null;
        optionList.Replace(FindMatches());
        optionList.ScrollTo(0);
    }

    void OnSearchKey(EditKey key)
    {
        if (key == EditKey.Back) Close();  // EditKey.Back is the Escape key
        bool isArrowKey = key is EditKey.Up or EditKey.Down;
        if (!isArrowKey || optionList.Items.Count == 0) return;
        int step = key == EditKey.Up ? -1 : 1;
        selectedIndex = Math.Clamp(selectedIndex + step, 0, optionList.Items.Count - 1);
        Refresh();
        if (!optionList.IsFullyVisible(selectedIndex)) optionList.ScrollToItem(selectedIndex);
    }

    /// <summary>
    /// Returns the focus to the search field if no other field has it. While a field has the focus, no key reaches the game.
    /// </summary>
    protected override void LateFrame()
    {
        if (!Run.Get<Keys>().WantsText) search?.Activate();
    }

    public void Refresh() => optionList.Refresh();

    /// <summary>Runs an action. An action that can't be undone only runs at the second click.</summary>
    public void RunOrAskToConfirm(DebugOption? action)
    {
        if (action == null || !action.IsAction) return;
        bool needsSecondClick = action.About.NeedsConfirmation && AwaitingConfirmation != action;
        AwaitingConfirmation = needsSecondClick ? action : null;
        if (needsSecondClick)
        {
            Refresh();
            return;
        }
        bool closesPanel = action.About.ClosesPanel && action.UnavailableReason == null;
        Run.Watch(options.RunAction(action), action.Name);  // if the action is unavailable, RunAction only writes the reason to the console
        if (closesPanel) Close();
        else Refresh();
    }
}
