using System.Numerics;
using Wemble.Board;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Over the board between the last target and the reward: first a cheer, then a way to skip the show of the moves left.</summary>
sealed class WinCheer(BonusTime bonus) : View
{
    const double ComeSeconds = .35, GoSeconds = .2, StaySeconds = 1.4;

    const float GearWidth = 170, GearTop = 920;

    Component ribbon = null!, skip = null!;

    protected override Component Build() => Layers(
        ribbon = Ribbon(LocalizationTerms.Core.Animation.WinLevel.LevelComplete, 1080, "ribbon-turquoise", height: 180),
        skip = BesideTheGear(IconButton("icon-skip", bonus.Skip, size: 100).Named("skip"))).Fill();

    /// <summary>Which stands on the right in both languages.</summary>
    Component BesideTheGear(Button button) => Run.Get<Reading>().RightToLeft ? button.At(0, 0, GearWidth, GearTop) : button.At(1, 0, -GearWidth, GearTop);

    protected override void Started()
    {
        skip.Object.Active = false;
        bonus.Began += ShowSkip;
        bonus.Finished += Close;
        Begin(Cheer());
    }

    protected override void Destroyed()
    {
        bonus.Began -= ShowSkip;
        bonus.Finished -= Close;
    }

    void ShowSkip() => skip.Object.Active = true;

    IEnumerator<Wait> Cheer()
    {
        foreach (int side in new[] { -1, 1 }) Object.Throw("confetti", new Vector3(side * 620, -420, 0));
        yield return Wait.For(ribbon.Object.ScaleTo(.3f, ComeSeconds).With(Ease.OutBack).Backwards());
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(ribbon.Object.ScaleTo(0, GoSeconds).With(Ease.InBack));
        ribbon.Object.Active = false;
    }
}
