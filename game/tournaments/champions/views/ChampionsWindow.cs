using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>
/// The picture in both dialogs of the Champions' Contest: its cup above a podium, with the remaining time below. In the ranking's dialog,
/// the portraits of the top three players appear on the podium when the ranking has loaded.
/// </summary>
sealed class ChampionsWindow
{
    const float HoverDistance = 6;

    readonly Portrait[] portraits = [Portrait.Make(124), Portrait.Make(108), Portrait.Make(108)];

    public Component View { get; }

    /// <param name="timeLeft">Null: no time is shown.</param>
    public ChampionsWindow(Func<string>? timeLeft)
    {
        var prize = Icon(TournamentLogic.Rules.IsShowdownGameMode ? "champions-purse" : "champions-cup", 290).At(.5f, 0, 0, 70);
        prize.Slide(new(0, HoverDistance), 1.4).With(Ease.InOutSine).Loop(-1, yoyo: true);
        // Right-to-left languages mirror the layout, but not the picture of the podium. So what stands on it isn't mirrored either.
        float left = Run.Current.Get<Reading>().Unmirrored(-166);
        float right = -left;
        View = ContestParts.Window("champions-stage", timeLeft,
            prize,
            Place(Icon("podium", 510), x: 0, height: 22),
            Place(PodiumStep(1), x: 0, height: 92),
            Place(PodiumStep(2), x: left, height: 64),
            Place(PodiumStep(3), x: right, height: 52),
            Place(portraits[0], x: 0, height: 222),
            Place(portraits[1], x: left, height: 172),
            Place(portraits[2], x: right, height: 146));
        foreach (var portrait in portraits) portrait.Object.Active = false;
    }

    /// <param name="x">The distance from the middle of the window.</param>
    /// <param name="height">The distance from the lower edge of the window.</param>
    static Component Place(Component part, float x, float height) => part.At(.5f, 1, x, -height);

    static Component PodiumStep(int rank) => Layers(Icon($"rank-{rank}", 80), Kit.WhiteText(Kit.Digits(rank), 36, Theme.SoftInk));

    public void ShowPortraits(IEnumerable<TableLine> lines)
    {
        foreach (var (portrait, line) in portraits.Zip(lines))
        {
            portrait.Object.Active = true;
            portrait.Show(line.Face, line.IsResident);
            portrait.PopsIn(after: .1 * line.Rank);
        }
    }
}
