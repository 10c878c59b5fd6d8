using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>
/// The mega prize at the end of the season's track: a chest that players with the golden ticket can win again and again.
/// </summary>
/// <param name="getWaitingCount">How many mega prizes to show as waiting for the player.</param>
sealed class SeasonPassMegaPrize(SeasonPassStepInfo step, Func<int> getWaitingCount, PassPath path, Action claim) : View
{
    const float Width = 480, Height = 640;

    (bool IsVip, int Count) shown;
    Figure chest = null!;

    string Animation => shown is { IsVip: true, Count: > 0 } ? "ready" : "idle";

    protected override Component Build()
    {
        shown = (SeasonPassPref.IsVIP, getWaitingCount());
        string text = shown.IsVip ? Words.MegaPrizeAgain.Replace("{0}", Digits(step.PointCount)) : Words.MegaPrizeLocked;
        return Layers(
            Icon("pass-mega-arch"),
            chest = Figure("pass-mega-chest", 260, Animation).Size(300, 260).Tap(ShowChestDetails).Named("mega chest").At(.5f, 0, 0, 150),
            BigPrizeSigns.CountBadge(shown.Count)?.At(1, 0, -64, 160),
            shown.IsVip ? null : Icon("lock", 72).At(0, 0, 70, 160),
            Column(0,
                    WhiteText(Words.MegaPrize, 46, Look.Super.Outline),
                    WhiteText(text, 25, Look.Super.Outline),
                    BigPrizeSigns.MakeButton(shown.IsVip, shown.Count, SeasonPassVipPopup.Open, claim).Size(230, 72))
                .Wide(320).At(.5f, 1, 0, -62)).Size(Width, Height);
    }

    void ShowChestDetails()
    {
        chest.Object.StopMotion(complete: true);
        chest.Object.Punch(new(.1f, .15f, 0), .4, swings: 4);
        path.ShowChest(chest, step.VIPReward.ChestReward, Math.Max(1, shown.Count));
    }

    protected override void Frame()
    {
        if ((SeasonPassPref.IsVIP, getWaitingCount()) != shown) Rebuild();
    }
}
