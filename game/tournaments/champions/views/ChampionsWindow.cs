using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>The cup over the podium, on which the first three stand once they are known.</summary>
sealed class ChampionsWindow
{
    const float Hover = 6;

    readonly Portrait[] firstThree = [Portrait.Make(124), Portrait.Make(108), Portrait.Make(108)];

    public Component Part { get; }

    public ChampionsWindow(Func<string> timeLeft)
    {
        var prize = Icon(TournamentLogic.Rules.IsShowdownGameMode ? "champions-purse" : "champions-cup", 290).At(.5f, 0, 0, 70);
        prize.Slide(new(0, Hover), 1.4).With(Ease.InOutSine).Loop(-1, yoyo: true);
        // The podium is a picture: its steps don't change sides with the language.
        float left = Run.Current.Get<Reading>().RightToLeft ? 166 : -166;
        Part = ContestParts.Window("champions-stage", timeLeft, prize, Icon("podium", 510).At(.5f, 1, 0, -22),
            Step(1).At(.5f, 1, 0, -92), Step(2).At(.5f, 1, left, -64), Step(3).At(.5f, 1, -left, -52),
            firstThree[0].At(.5f, 1, 0, -222), firstThree[1].At(.5f, 1, left, -172), firstThree[2].At(.5f, 1, -left, -146));
        foreach (var face in firstThree) face.Object.Active = false;
    }

    static Component Step(int rank) => Layers(Icon($"rank-{rank}", 80), Kit.Bright(Kit.Digits(rank), 36, Theme.SoftInk));

    public void Show(IEnumerable<TableLine> lines)
    {
        foreach (var (face, line) in firstThree.Zip(lines))
        {
            face.Object.Active = true;
            face.Show(line.Face, line.IsResident);
            face.PopsIn(after: .1 * line.Rank);
        }
    }
}
