using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class BeginnersLuckSetup
{
    const FeaturesType Me = FeaturesType.BeginnersLuck;

    static BeginnersLuckLogic Luck => Run.Current.Get<BeginnersLuckLogic>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<BeginnersLuckIntroPopUp>(BeginnersLuckIntroPopUp.Path);
        run.Get<Templates>().Register<BeginnersLuckInfo>(BeginnersLuckInfo.Path);
        run.Get<MapSockets>().Entered.Add(Me, () => Luck.Check());
        run.Get<MapSockets>().OfferIcons.Add(Me, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(Me, MakeSection);
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new BeginnersLuckOptions(run.Get<BeginnersLuckLogic>()));
    }

    static MapIcon MakeIcon() => Part("luck", new MapIcon("icon-luck", () => EventParts.Request(BeginnersLuckIntroPopUp.Path))
    {
        IsThere = () => Luck.Counts,
        Timer = () => TimeUtil.ConvertToTextFormat(Luck.TimeLeft),
    });

    static BeginnersLuckLevelStart? MakeSection(LevelStartPanelManager panel)
    {
        Luck.Check();
        return Luck.Counts ? Part("chest", new BeginnersLuckLevelStart(panel)) : null;
    }

    static void JoinLevel(LevelParts parts)
    {
        LuckWin? win = null;
        LuckChest? chest = null;
        var stakes = parts.Stakes;
        parts.Level.AttemptCounted += () => Luck.OnLevelStart(LevelIndex());
        stakes.Won.Add(Me, () => win = Luck.OnWin(LevelIndex(), parts.Level.CurrentLevelData.DifficultyUi));
        stakes.GivenUp.Add(Me, Luck.OnLevelLose);
        stakes.WinSteps.Add(Me, () => win == null ? null : new BeginnersLuckWinStep(win, shown => chest = shown));
        stakes.WinSteps.Add(Me, () => win?.Gift is { } debt ? new GiftWinStep(debt, () => chest!.Figure) : null);
        stakes.LoseNotices.Add(Me, Notice);
        stakes.QuitLines.Add(Me, Notice);

        int LevelIndex() => parts.Level.IsTournamentMode() ? TournamentPref.CurrentLevel : parts.Level.CurrentLevelData.LevelNumber;
    }

    static LoseNotice? Notice() => Luck.MedalsAtStake == 0 ? null
        : LoseNotice.Fewer(LocalizationTerms.Core.Popup.LevelLose.BeginnersLuck, "luck-medal", Luck.MedalsAtStake, then: 0) with { StaysVisible = true };
}
