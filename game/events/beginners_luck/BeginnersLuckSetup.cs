using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class BeginnersLuckSetup
{
    const FeaturesType ThisFeature = FeaturesType.BeginnersLuck;

    static BeginnersLuckLogic Luck => Run.Current.Get<BeginnersLuckLogic>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<BeginnersLuckIntroPopUp>(BeginnersLuckIntroPopUp.Path);
        run.Get<Templates>().Register<BeginnersLuckInfo>(BeginnersLuckInfo.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, () => Luck.StartOrEndIfDue());
        run.Get<MapSockets>().StartIcons.Add(ThisFeature, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(ThisFeature, MakeSection);
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new BeginnersLuckOptions(run.Get<BeginnersLuckLogic>()));
    }

    static MapIcon MakeIcon() => Part(name: "luck", new MapIcon("icon-luck", () => EventParts.RequestDialog(BeginnersLuckIntroPopUp.Path))
    {
        IsThere = () => Luck.HasChestToFill,
        UpperText = () => TimeUtil.ConvertToTextFormat(Luck.TimeLeft),
    });

    static BeginnersLuckLevelStart? MakeSection(LevelStartPanelManager panel)
    {
        Luck.StartOrEndIfDue();  // the event may have begun or ended since the map opened
        return Luck.HasChestToFill ? Part(name: "chest", new BeginnersLuckLevelStart(panel)) : null;
    }

    static void ConnectToLevel(LevelParts parts)
    {
        LuckWin? win = null;
        BeginnersLuckWinStep? medalStep = null;
        var sockets = parts.AttemptSockets;
        sockets.Begun.Add(ThisFeature, () => Luck.OnLevelStart(LevelNumber()));
        sockets.Won.Add(ThisFeature, () => win = Luck.OnWin(LevelNumber(), parts.Level.CurrentLevelData.DifficultyUi));
        sockets.GivenUp.Add(ThisFeature, Luck.OnLevelLose);

        sockets.WinSteps.Add(ThisFeature, PutMedalsInChest);
        sockets.WinSteps.Add(ThisFeature, TakeGiftOutOfFullChest);
        sockets.LoseNotices.Add(ThisFeature, MakeMedalNotice);

        BaseWinStep? PutMedalsInChest()
        {
            if (win == null) return null;
            medalStep = new BeginnersLuckWinStep(win);
            return medalStep;
        }

        BaseWinStep? TakeGiftOutOfFullChest()
        {
            if (win?.Gift == null) return null;
            return new GiftWinStep(win.Gift, findBox: () => medalStep!.Chest.Figure);
        }

        int LevelNumber() => parts.Level.IsTournamentMode() ? TournamentPref.CurrentLevel : parts.Level.CurrentLevelData.LevelNumber;
    }

    /// <summary>Tells the player how many medals they lose with the level.</summary>
    static LoseNotice? MakeMedalNotice()
    {
        int medals = Luck.MedalsAtStake;
        if (medals == 0) return null;
        var notice = LoseNotice.Fewer(LocalizationTerms.Core.Popup.LevelLose.BeginnersLuck, "luck-medal", medals, then: 0);
        return notice with { StaysDuringHeartLoss = true };
    }
}
