using Wemble.Foundation;
using Wemble.Host;
using Wemble.Passes;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>What giving up would cost besides the heart, in the order in which the player is told.</summary>
static class LoseNotices
{
    const float Size = 96;

    public static IEnumerable<LoseNotice> Of(LevelManager level, LevelStakes stakes)
    {
        if (Collected(stakes.Collectors.RocketTournament) is { } items) yield return items;
        var tournament = level.IsTournamentMode() ? Tournament(stakes) : null;
        if (tournament != null) yield return tournament;
        if (MainContainer.CurrencyInfoModel is { IsActive: true, Sprite: { } currency } && stakes.Collectors.CurrencyCollectedCount is > 0 and var count)
            yield return new(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, () => Times(Icon(currency, Size), count));
        if (tournament == null && StreakGifts.Count > 0)
            yield return new(LocalizationTerms.Core.Popup.LevelLose.HotStreak, () => StreakGifts.Make(Size)) { Stays = true };
        if (stakes.Luck.MedalsAtStake is > 0 and var medals)
            yield return new(LocalizationTerms.Core.Popup.LevelLose.BeginnersLuck, () => Times(Icon("medal", Size), medals)) { Stays = true };
        foreach (var pass in stakes.Passes.Where(pass => pass.PointsAfterOneTimeLose < pass.PointsInCurrentState))
            yield return new(pass is SeasonPassContainer ? LocalizationTerms.Core.Popup.LevelLose.SeasonPoints : LocalizationTerms.Core.Popup.LevelLose.MiniSeasonPoints,
                () => Fewer("gift-code", pass.PointsInCurrentState, pass.PointsAfterOneTimeLose));
    }

    static LoseNotice? Collected(KindCollector collector) => collector is { IsActive: true, TotalItemCollected: > 0 and var count }
        ? new(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, () => Times(Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(collector.Kind), Size), count))
        : null;

    /// <summary>From the fourth try on the cups fall no further.</summary>
    static LoseNotice? Tournament(LevelStakes stakes) =>
        stakes.Collectors.Tournament.IsActive ? Collected(stakes.Collectors.Tournament)
        : stakes.CupsOfNextTry < stakes.TournamentLevelReward
            ? new(LocalizationTerms.General.Popup.Tournament.CapLost, () => Fewer("cup", stakes.TournamentLevelReward, stakes.CupsOfNextTry))
            : null;

    static Component Times(Component picture, int count) => Row(14, picture, Number($"x{Digits(count)}"));

    static Component Fewer(string picture, int now, int then) => Row(22,
        Icon(picture, Size), Number(Digits(now)),
        Icon(Run.Current.Get<Reading>().RightToLeft ? "hint-arrow-left" : "hint-arrow-right", 64),
        Number(Digits(then)).Coloured(ButtonLook.Danger.Lip));

    static Label Number(string digits) => Text(digits).Sized(60).OneLine();
}
