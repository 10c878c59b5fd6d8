using System.Numerics;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A ranking of players or teams. Until <see cref="Show"/> or <see cref="Fail"/> is called, it shows that it is loading. It opens at the
/// player's own row. While that row is scrolled out of view, a copy of it stays at the lower edge.
/// <c>table = Table.Make(1040, 650); … table.Show(lines);</c>
/// </summary>
public sealed class Table : Component
{
    const double SlideSeconds = .3, SecondsBetweenRows = .04, BubbleSeconds = 2;
    const float SlideDistance = 260;

    readonly float height;
    readonly RowList<TableLine> list;

    /// <summary>The copy of the player's own row at the lower edge.</summary>
    readonly TableRow pinnedOwnRow;
    TableLine? ownLine;

    /// <summary>The place of the player's own row in the list. -1: the list doesn't contain it.</summary>
    int ownIndex = -1;

    readonly Component spinner = Spinner(), failurePanel, prizeBubblePlace = Space(TableRow.PrizeSize, TableRow.PrizeSize);
    readonly Label failureWords = Speech("").Sized(38);
    Action tryAgain = () => { };
    ProgressRewardBubble? bubble;
    TableLine? lineOfBubble;

    /// <summary>How far the list was scrolled when the bubble opened.</summary>
    float scrollPositionOfBubble;

    /// <summary>How many rows have slid in since the last <see cref="Show"/>.</summary>
    int slidInCount;

    /// <summary>Rows that are made after this frame were scrolled into view, so they don't slide in.</summary>
    long lastFrameOfOpening;

    public IReadOnlyList<TableLine> Lines => list.Items;

    Table(float width, float height)
    {
        this.height = height;
        list = Rows<TableLine>([], TableRow.HeightOf, () => MakeRow(width)).Size(width, height);
        pinnedOwnRow = new(width, prizeTapped: line => ShowPrize(line, top: height - TableRow.Height));  // at the lower edge
        pinnedOwnRow.Part.Object.Active = false;
        failurePanel = Column(Theme.Gap, Icon("mishap", 140), failureWords.Wide(width * .7f),
            Button(LocalizationTerms.Clan.Retry, TryAgain, ButtonLook.Secondary).High(92).Named("retry"));
        failurePanel.Object.Active = false;
    }

    public static Table Make(float width, float height)
    {
        var table = new Table(width, height);
        return Part("table", table).Size(width, height).Holding(
            table.list,
            table.spinner,
            table.failurePanel,
            table.pinnedOwnRow.Part.At(x: .5f, y: 1, dy: 4).Named("own row"),  // in the middle of the lower edge
            table.prizeBubblePlace.At(x: 1, y: 0, dx: -TableRow.PrizeInset));  // ShowPrize moves the bubble down to the tapped prize
    }

    public void Show(IReadOnlyList<TableLine> lines)
    {
        failurePanel.Object.Active = false;
        spinner.Object.Active = false;
        slidInCount = 0;
        lastFrameOfOpening = Clock.Frame + 2;  // the visible rows are made within two frames, and slide in
        list.Replace(lines);
        ownIndex = lines.ToList().FindIndex(line => line.IsOwn);
        if (ownIndex < 0) return;
        PinOwnRow(lines[ownIndex]);
        list.ScrollToItem(ownIndex);
    }

    /// <summary>
    /// Sets the player's own row at the lower edge. Call it if the row can't come from the lines: while the table is loading, or if the
    /// player isn't among them.
    /// </summary>
    public void PinOwnRow(TableLine line)
    {
        ownLine = line with { Zone = TableZone.None, ZoneWords = null };
        pinnedOwnRow.Show(ownLine);
    }

    /// <summary>Shows an error in place of the rows.</summary>
    /// <param name="tryAgain">Called by the button below the text.</param>
    public void Fail(string words, Action tryAgain)
    {
        list.Replace([]);
        ownIndex = -1;
        failureWords.Text = words;
        this.tryAgain = tryAgain;
        spinner.Object.Active = false;
        failurePanel.Object.Active = true;
    }

    void TryAgain()
    {
        spinner.Object.Active = true;
        failurePanel.Object.Active = false;
        tryAgain();
    }

    ListRow<TableLine> MakeRow(float width)
    {
        var row = new TableRow(width, prizeTapped: ShowPrizeBesideRow);
        return new(row.Part, Fill);

        void ShowPrizeBesideRow(TableLine line) => ShowPrize(line, top: TopOf(line) - list.ScrollPosition);

        void Fill(TableLine line)
        {
            row.Show(line);
            SlideIn(row.Content);  // once the table is open, this shows the row without an animation
        }
    }

    /// <summary>
    /// Animates the rows that are visible when the table opens. Rows that are scrolled into view later appear without an animation.
    /// </summary>
    void SlideIn(Component rowContent)
    {
        rowContent.Object.StopMotion();
        rowContent.Layout().Offset = default;
        var block = rowContent.Object.Find<Block>() ?? rowContent.Object.Add(new Block());
        bool isScrolledIntoView = Clock.Frame > lastFrameOfOpening;
        block.Alpha = isScrolledIntoView ? 1 : 0;
        if (isScrolledIntoView) return;
        double delay = slidInCount * SecondsBetweenRows;
        slidInCount++;
        rowContent.Layout().Offset = new(SlideDistance, 0);
        rowContent.Slide(Vector2.Zero, SlideSeconds).After(delay);
        rowContent.Object.Animate(0, 1, SlideSeconds, fade => block.Alpha = (float)fade).After(delay);
    }

    /// <summary>The distance between a row and the top of the list.</summary>
    float TopOf(TableLine line)
    {
        float top = list.Items.TakeWhile(other => !ReferenceEquals(other, line)).Sum(TableRow.HeightOf);
        bool hasTextAbove = line is { Zone: TableZone.Down, ZoneWords: not null };
        return hasTextAbove ? top + TableRow.ZoneHeight : top;
    }

    /// <summary>
    /// Shows the rewards of a prize in a bubble. The bubble belongs to an invisible part in front of the list, because the list would cut
    /// off a bubble inside it.
    /// </summary>
    /// <param name="top">The distance between the row and the top of the table.</param>
    void ShowPrize(TableLine line, float top)
    {
        bool isShown = bubble.OrNullIfGone() != null && ReferenceEquals(line, lineOfBubble);
        if (isShown) return;
        CloseBubble();
        lineOfBubble = line;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        prizeBubblePlace.Layout().Offset = new(0, Math.Clamp(top, 0, height) + Theme.Inner);
        scrollPositionOfBubble = list.ScrollPosition;  // LateFrame closes the bubble when the list is scrolled
        var prize = line.Prize!;
        bubble = ProgressRewardBubble.Show(prizeBubblePlace, prize.Rewards, () => { }, seconds: BubbleSeconds, words: prize.Words);
    }

    protected override void LateFrame()
    {
        pinnedOwnRow.Part.Object.Active = ownLine != null && !list.IsFullyVisible(ownIndex);
        bool hasScrolled = Math.Abs(list.ScrollPosition - scrollPositionOfBubble) > 1;
        if (bubble != null && hasScrolled) CloseBubble();
    }

    void CloseBubble()
    {
        bubble.OrNullIfGone()?.Object.Destroy();
        bubble = null;
    }
}
