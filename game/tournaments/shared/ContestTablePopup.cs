using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The home of a contest that was joined: window and button, the bar with its gifts, the table.</summary>
abstract class ContestTablePopup : BasePopup
{
    const float TableWidth = 1040, TableHeight = 662, BarWidth = 920;
    const double BarWaits = .5, BarSeconds = .5;

    ProgressGifts gifts = null!;
    Component legend = null!;
    float shownCount;

    protected Table Table { get; private set; } = null!;
    protected override bool GivesWay => true;

    /// <summary>What fills the bar, and how much of it the player has seen there.</summary>
    protected abstract int Count { get; }
    protected abstract int CountSeen { get; set; }

    /// <summary>A claim has taken over: it gives the gifts itself.</summary>
    protected bool IsClaiming { get; set; }

    protected abstract Task Load();

    protected Component Home(string title, ProgressGifts alongTheBar, Picture counted, Component window, Component button, Func<IEnumerable<Rule>> rules)
    {
        (gifts, shownCount) = (alongTheBar, CountSeen);
        Table = Table.Make(TableWidth, TableHeight);
        legend = Portrait.Legend();
        legend.Object.Active = false;
        (int Count, string Words)? said = null;  // PERF: the bar asks in every frame
        string Words()
        {
            int count = (int)shownCount;
            if (said?.Count != count) said = (count, Digits(count));
            return said.Value.Words;
        }

        var bar = GiftBar.Make(BarWidth, () => gifts.ShareOf(shownCount), gifts.OnBar, Words, height: 50, glides: false);
        bar.BubblesOpenDownward = true;
        // The bar comes last, so that its bubbles lie over the table.
        var ranking = Layers(Table.At(.5f, 0, 0, 122), legend.At(.5f, 1, 0, 2), Row(12, Icon(counted, 86), bar).At(0, 0)).Size(TableWidth, 830);
        var info = InfoButton(() => TournamentInfoPopup.Show(rules)).At(0, 0, -18, -24);
        return Layers(Panel(Look.Normal, title, CloseSelf, Row(32, Column(24, window, button.Size(440, 106)), ranking).Pad(0, -24, 0, -18))
            .Wide(1760).Holding(info)).Pad(0, 58, 0, 0);
    }

    protected override void Started()
    {
        Begin(FillBar());
        LoadTable();
    }

    void LoadTable() => Run.Watch(Load(), "loading a contest's table");

    protected void FailToLoad(string words) => Table.Fail(words, LoadTable);

    protected void Show(IReadOnlyList<TableLine> lines)
    {
        Table.Show(lines);
        legend.Object.Active = lines.Any(line => line.IsResident);
    }

    /// <summary>Again whenever the count grows while the table is open.</summary>
    IEnumerator<Wait> FillBar()
    {
        while (true)
        {
            yield return Wait.Seconds(BarWaits);
            int count = Count;
            if (IsClaiming || (count <= CountSeen && gifts.Waiting(count) == null)) continue;
            yield return Wait.For(Object.Value(shownCount, count, BarSeconds, now => shownCount = (float)now));
            yield return Wait.Until(() => MainContainer.PopupManager.Top == this);
            if (IsClaiming || IsClosing) continue;
            CountSeen = count;
            Present.ShowAll(gifts.TakeReached(count));
        }
    }
}
