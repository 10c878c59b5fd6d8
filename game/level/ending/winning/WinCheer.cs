using System.Numerics;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// What is shown in front of the board after a win: first "Level complete", and then, in the bonus time, the coins that the unused moves
/// give. A tap skips the bonus time. Taps before it are ignored, because the player may have meant a tile.
/// </summary>
sealed class WinCheer(BonusTime bonus, Func<int> coinsSoFar) : View
{
    const double ShowSeconds = .35, HideSeconds = .2, StaySeconds = 1.4;
    const float BelowMovePanel = 160, ShadeAlpha = .8f;

    Component levelComplete = null!, bonusView = null!;
    Counter coinCounter = null!;
    int shownCoins;

    protected override Component Build() => Layers(
        levelComplete = Layers(
            Rays(1300).At(.5f, .5f),
            Ribbon(LocalizationTerms.Core.Animation.WinLevel.LevelComplete, 1180, "ribbon-turquoise", height: 210)),
        bonusView = Layers(
            Layers().Fill().Tap(bonus.Skip).Named("hurry"),
            coinCounter = Counter("coin", coinsSoFar).Wide(200).Holding(
                Text(LocalizationTerms.Core.Level.SpareMoves).Sized(36).Coloured(Theme.CreamWhite, Theme.Ink).Wide(280).At(.5f, 0, 0, 78)),
            LevelHud.PlaceInCorner(SkipButton(bonus.Skip))).Fill()).Fill();

    protected override void Started()
    {
        bonusView.Object.Active = false;
        shownCoins = coinsSoFar();
        bonus.Began += OnBonusTimeBegan;
        bonus.Finished += Close;
        Begin(ShowLevelComplete());
    }

    protected override void Destroyed()
    {
        bonus.Began -= OnBonusTimeBegan;
        bonus.Finished -= Close;
    }

    /// <summary>Shows the coin counter below the move panel.</summary>
    void OnBonusTimeBegan()
    {
        bonusView.Object.Active = true;
        var movePanel = Object.ToLocal(bonus.MoveCounterPlace());
        float x = Run.Get<Reading>().Unmirrored(movePanel.X);  // Offset counts x in reading direction
        coinCounter.Layout().Offset = new(x, BelowMovePanel - movePanel.Y);
        coinCounter.PopsIn(after: 0);
    }

    protected override void Frame()
    {
        if (Run.Get<Keys>().WentDown(EditKey.Enter)) bonus.Skip();
        if (shownCoins == coinsSoFar()) return;
        shownCoins = coinsSoFar();
        coinCounter.Bump();
    }

    IEnumerator<Wait> ShowLevelComplete()
    {
        var shade = Object.AddBehind(new Shade { Alpha = 0 });
        Object.Animate(0, ShadeAlpha, ShowSeconds, alpha => shade.Alpha = (float)alpha);
        foreach (int side in new[] { -1, 1 }) Object.StartBurst("confetti", new Vector3(side * 620, -420, 0));
        yield return Wait.For(levelComplete.Object.ScaleTo(.3f, ShowSeconds).With(Ease.OutBack).Backwards());  // grows from .3 to 1
        yield return Wait.Seconds(StaySeconds);
        Object.Animate(ShadeAlpha, 0, HideSeconds, alpha => shade.Alpha = (float)alpha);
        yield return Wait.For(levelComplete.Object.ScaleTo(0, HideSeconds).With(Ease.InBack));
        levelComplete.Object.Active = false;
    }
}
