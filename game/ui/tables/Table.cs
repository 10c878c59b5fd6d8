using System.Numerics;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A ranking: it waits, fails or shows its lines. It opens at the player's own row, which stays pinned to its foot while it is
/// out of sight. <c>table = Table.Make(1040, 650); … table.Show(lines);</c>
/// </summary>
public sealed class Table : Component
{
    const double SlideSeconds = .3, SlideApart = .04, BubbleSeconds = 2;
    const float SlideFrom = 260;

    readonly float height;
    readonly RowList<TableLine> list;
    readonly TableRow pinned;
    readonly Component waiting = Spinner(), failure, bubblePlace = Space(TableRow.PrizeSize, TableRow.PrizeSize);
    readonly Label failureWords = Speech("").Sized(38);
    Action tryAgain = () => { };
    TableLine? own;
    ProgressRewardBubble? bubble;
    float bubbleShownAt;
    int ownIndex = -1, slidIn;
    long slidesUntilFrame;

    public IReadOnlyList<TableLine> Lines => list.Items;

    Table(float width, float height)
    {
        this.height = height;
        list = Rows<TableLine>([], TableRow.HeightOf, () => MakeRow(width)).Size(width, height);
        pinned = new(width, line => ShowPrize(line, height - TableRow.Height));
        pinned.Part.Object.Active = false;
        failure = Column(Theme.Gap, Icon("mishap", 140), failureWords.Wide(width * .7f),
            Button(LocalizationTerms.Clan.Retry, TryAgain, ButtonLook.Secondary).High(92).Named("retry"));
        failure.Object.Active = false;
    }

    public static Table Make(float width, float height)
    {
        var table = new Table(width, height);
        return Part("table", table).Size(width, height).Holding(
            table.list, table.waiting, table.failure, table.pinned.Part.At(.5f, 1, 0, 4).Named("own row"), table.bubblePlace.At(1, 0, -TableRow.PrizeInset));
    }

    ListRow<TableLine> MakeRow(float width)
    {
        var row = new TableRow(width, line => ShowPrize(line, TopOf(line) - list.Position));
        return new(row.Part, line =>
        {
            row.Show(line);
            SlideIn(row.Body);
        });
    }

    /// <summary>Only the rows that are seen first; those that scrolling brings are simply there.</summary>
    void SlideIn(Component body)
    {
        body.Object.StopMotion();
        body.Seat().Offset = default;
        var block = body.Object.Find<Block>() ?? body.Object.Add(new Block());
        block.Alpha = Clock.Frame > slidesUntilFrame ? 1 : 0;
        if (block.Alpha == 1) return;
        double delay = slidIn++ * SlideApart;
        body.Seat().Offset = new(SlideFrom, 0);
        body.Slide(Vector2.Zero, SlideSeconds).After(delay);
        body.Object.Value(0, 1, SlideSeconds, fade => block.Alpha = (float)fade).After(delay);
    }

    /// <summary>The player's row, before the table has come or where it does not reach down to them.</summary>
    public void PinOwnRow(TableLine line)
    {
        own = line with { Zone = TableZone.None, ZoneWords = null };
        pinned.Show(own);
    }

    public void Show(IReadOnlyList<TableLine> lines)
    {
        waiting.Object.Active = failure.Object.Active = false;
        (slidIn, slidesUntilFrame) = (0, Clock.Frame + 2);
        list.Replace(lines);
        ownIndex = lines.ToList().FindIndex(line => line.IsOwn);
        if (ownIndex < 0) return;
        PinOwnRow(lines[ownIndex]);
        list.Show(ownIndex);
    }

    public void Fail(string words, Action tryAgain)
    {
        list.Replace([]);
        ownIndex = -1;
        failureWords.Text = words;
        this.tryAgain = tryAgain;
        (waiting.Object.Active, failure.Object.Active) = (false, true);
    }

    void TryAgain()
    {
        (waiting.Object.Active, failure.Object.Active) = (true, false);
        tryAgain();
    }

    protected override void LateFrame()
    {
        pinned.Part.Object.Active = own != null && !list.IsVisible(ownIndex);
        if (bubble != null && Math.Abs(list.Position - bubbleShownAt) > 1) CloseBubble();
    }

    float TopOf(TableLine line) => list.Items.TakeWhile(other => !ReferenceEquals(other, line)).Sum(TableRow.HeightOf)
        + (line is { Zone: TableZone.Down, ZoneWords: not null } ? TableRow.ZoneHeight : 0);

    /// <summary>From a place above the list, which would cut a bubble inside it.</summary>
    void ShowPrize(TableLine line, float top)
    {
        CloseBubble();
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        bubblePlace.Seat().Offset = new(0, Math.Clamp(top, 0, height) + Theme.Inner);
        bubbleShownAt = list.Position;
        bubble = ProgressRewardBubble.Show(bubblePlace, line.Prize!.Rewards, () => { }, seconds: BubbleSeconds, words: line.Prize.Words);
    }

    void CloseBubble()
    {
        bubble.OrNullIfGone()?.Object.Destroy();
        bubble = null;
    }
}
