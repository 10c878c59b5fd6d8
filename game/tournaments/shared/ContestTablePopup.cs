using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// The main dialog of a contest that the player has joined. It shows the ranking, a progress bar with gifts, and a button.
/// </summary>
abstract class ContestTablePopup : BasePopup
{
    const float TableWidth = 1040, TableHeight = 662, BarWidth = 920;
    const double BarCheckSeconds = .5, BarFillSeconds = .5;

    ProgressGifts gifts = null!;
    Component residentLegend = null!;

    /// <summary>The progress that the bar shows now. While the bar is filling, it lies between two whole numbers.</summary>
    float barProgress;

    protected Table Table { get; private set; } = null!;
    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>The number of medals or items that the player has collected.</summary>
    protected abstract int Progress { get; }

    /// <summary>The progress that the bar showed last time. It is saved, so the bar starts there when the dialog opens again.</summary>
    protected abstract int LastShownProgress { get; set; }

    /// <summary>
    /// Whether the player has claimed the contest's prize. True as soon as the claim is sent, and false again if it fails.
    /// </summary>
    protected bool HasClaimedPrize { get; set; }

    protected abstract Task Load();

    protected Component BuildLayout(string title, ProgressGifts progressGifts, Picture scorePicture, Component window, Component button,
        Func<IEnumerable<Rule>> rules)
    {
        gifts = progressGifts;
        barProgress = LastShownProgress;
        Table = Table.Make(TableWidth, TableHeight);
        residentLegend = Portrait.Legend();
        residentLegend.Object.Active = false;

        // PERF: the bar asks for its text in every frame. Build a new string only when the number changes.
        int? lastProgress = null;
        string lastText = "";
        string ProgressText()
        {
            int progress = (int)barProgress;
            if (progress == lastProgress) return lastText;
            lastProgress = progress;
            lastText = Digits(progress);
            return lastText;
        }

        var bar = GiftBar.Make(BarWidth, () => gifts.FractionOfBar(barProgress), gifts.BarGifts, ProgressText, height: 50, glides: false);
        bar.BubblesOpenDownward = true;
        // The bar is added last, so that its speech bubbles are drawn above the table.
        var ranking = Layers(Table.At(.5f, 0, 0, 122), residentLegend.At(.5f, 1, 0, 2), Row(12, Icon(scorePicture, 86), bar).At(0, 0))
            .Size(TableWidth, 830);
        var info = InfoButton(() => TournamentInfoPopup.Show(rules)).At(0, 0, -18, -24);
        return Layers(Panel(Look.Normal, title, CloseSelf, Row(32, Column(24, window, button.Size(440, 106)), ranking).Pad(0, -24, 0, -18))
            .Wide(1760).Holding(info)).Pad(0, 58, 0, 0);
    }

    protected override void Started()
    {
        Begin(FillBarAndGiveGifts());
        StartLoading();
    }

    void StartLoading() => Run.Watch(Load(), "loading a contest's table");

    protected void ShowLoadError(string words) => Table.Fail(words, StartLoading);

    protected void ShowTable(IReadOnlyList<TableLine> lines)
    {
        Table.Show(lines);
        residentLegend.Object.Active = lines.Any(line => line.IsResident);
    }

    /// <summary>
    /// Fills the bar up to the player's progress, then gives the gifts they have reached. Keeps running while the dialog is open, because
    /// the progress can still grow.
    /// </summary>
    IEnumerator<Wait> FillBarAndGiveGifts()
    {
        while (true)
        {
            yield return Wait.Seconds(BarCheckSeconds);
            if (HasClaimedPrize) continue;  // the claim also gives the gifts that are left on the bar
            int progress = Progress;
            bool needsUpdate = progress > LastShownProgress || gifts.FindLastUnreceivedGift(progress) != null;
            if (!needsUpdate) continue;
            yield return Wait.For(Object.Animate(barProgress, progress, BarFillSeconds, now => barProgress = (float)now));
            yield return Wait.Until(() => MainContainer.PopupManager.Top == this);  // gifts don't open over another dialog
            if (HasClaimedPrize || IsClosing) continue;
            LastShownProgress = progress;
            Present.ShowAll(gifts.GiveReachedGifts(progress));
        }
    }
}
