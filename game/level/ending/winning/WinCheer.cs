using System.Numerics;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Over the board between the last target and the reward: first a cheer, then the coins that the moves left bring. Any tap cuts
/// that show short; one during the cheer does not, it may still have been meant for a tile.
/// </summary>
sealed class WinCheer(BonusTime bonus, Func<int> coins) : View
{
    const double ComeSeconds = .35, GoSeconds = .2, StaySeconds = 1.4;
    const float UnderTheMoves = 160, Dusk = .8f;

    Component cheer = null!, show = null!;
    Counter purse = null!;
    int coinsSeen;

    protected override Component Build() => Layers(
        cheer = Layers(
            Rays(1300).At(.5f, .5f),
            Ribbon(LocalizationTerms.Core.Animation.WinLevel.LevelComplete, 1180, "ribbon-turquoise", height: 210)),
        show = Layers(
            Layers().Fill().Tap(bonus.Skip).Named("hurry"),
            purse = Counter("coin", coins).Wide(200),
            LevelHud.InTheCorner(SkipButton(bonus.Skip))).Fill()).Fill();

    protected override void Started()
    {
        show.Object.Active = false;
        coinsSeen = coins();
        bonus.Began += BeginShow;
        bonus.Finished += Close;
        Begin(Cheer());
    }

    protected override void Destroyed()
    {
        bonus.Began -= BeginShow;
        bonus.Finished -= Close;
    }

    void BeginShow()
    {
        show.Object.Active = true;
        var moves = Object.ToLocal(bonus.MoveCounterPlace());
        purse.Seat().Offset = new(Run.Get<Reading>().RightToLeft ? -moves.X : moves.X, UnderTheMoves - moves.Y);
        purse.PopsIn(after: 0);
    }

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.Enter)) bonus.Skip();
        if (coinsSeen == coins()) return;
        coinsSeen = coins();
        purse.Bump();
    }

    IEnumerator<Wait> Cheer()
    {
        var shade = Object.AddBehind(new Shade { Alpha = 0 });
        Object.Value(0, Dusk, ComeSeconds, alpha => shade.Alpha = (float)alpha);
        foreach (int side in new[] { -1, 1 }) Object.Throw("confetti", new Vector3(side * 620, -420, 0));
        yield return Wait.For(cheer.Object.ScaleTo(.3f, ComeSeconds).With(Ease.OutBack).Backwards());
        yield return Wait.Seconds(StaySeconds);
        Object.Value(Dusk, 0, GoSeconds, alpha => shade.Alpha = (float)alpha);
        yield return Wait.For(cheer.Object.ScaleTo(0, GoSeconds).With(Ease.InBack));
        cheer.Object.Active = false;
    }
}
