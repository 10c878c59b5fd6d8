using Wemble.Board;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>Connects the hot streak to the map, the pre-level panel and the levels.</summary>
static class HotStreakSetup
{
    const FeaturesType ThisFeature = FeaturesType.HotStreak;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<InfoHotStreakPopup>(InfoHotStreakPopup.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, EnterMap);
        run.Get<MapSockets>().EndIcons.Add(ThisFeature, MakeIcon);
        run.Get<LevelSockets>().PanelSections.Add(ThisFeature, MakeSection);
        run.Get<LevelSockets>().LevelInterrupted.Add(ThisFeature, HotStreakLogic.ResetHotStreakLevel);
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new HotStreakOptions());
    }

    static void EnterMap()
    {
        HotStreakLogic.CheckAndStart();
        HotStreakLogic.RequestToShowPopups();
    }

    static MapIcon MakeIcon() => Part(name: "streak", new MapIcon("icon-streak", () => EventParts.RequestDialog(InfoHotStreakPopup.Path))
    {
        IsThere = HotStreakLogic.IsActive,
        UpperText = () => LocalizationTerms.General.Popup.HotStreak.Title,
    });

    static HotStreakLevelStartView? MakeSection(LevelStartPanelManager panel)
    {
        HotStreakLogic.CheckAndStart();
        return HotStreakLogic.IsActive() ? Part(name: "cake", new HotStreakLevelStartView(panel)) : null;
    }

    static void ConnectToLevel(LevelParts parts)
    {
        int winsBefore = HotStreakLogic.GetLevel();
        var sockets = parts.AttemptSockets;
        sockets.FreeBoosters.Add(ThisFeature, () => StreakBoosters.Place(parts.Level));
        sockets.HasStreak.Add(ThisFeature, HotStreakLogic.IsActive);
        sockets.Won.Add(ThisFeature, HotStreakLogic.IncreaseLevel);
        sockets.GivenUp.Add(ThisFeature, HotStreakLogic.ResetHotStreakLevel);
        sockets.WinSteps.Add(ThisFeature, () => new HotStreakStep(winsBefore));

        // If a tournament tells the player what they lose, the hot streak doesn't.
        sockets.LoseNotices.Add(ThisFeature, () =>
            sockets.Contest.GetAll().Any(contest => contest.LoseNotice != null) ? null : MakeNotice(CakeAndBoosters));

        // No tournament tells the player what they lose by leaving a running level, so the hot streak always does.
        sockets.QuitNotices.Add(ThisFeature, () => MakeNotice(BoosterPictures));
    }

    /// <summary>Tells the player that they lose the free boosters. Null if there are none.</summary>
    static LoseNotice? MakeNotice(Func<Component> makePicture)
    {
        if (HotStreakLogic.FreeBoosters.Length == 0) return null;
        return new(LocalizationTerms.Core.Popup.LevelLose.HotStreak, makePicture) { StaysDuringHeartLoss = true };
    }

    static Component CakeAndBoosters() => Row(40,
        Layers(Cake.MakeFallingApart(150, HotStreakLogic.FreeBoosters.Length).At(.5f, .5f, 0, -10)).Size(160, LoseNotice.PictureSize),
        BoosterPictures());

    /// <summary>The free boosters that the player would lose. Their pictures pop up one after the other.</summary>
    static Component BoosterPictures()
    {
        var sprites = Run.Current.Get<SpriteContainer>();
        var pictures = HotStreakLogic.FreeBoosters.Select(booster => Icon(sprites.GetSpriteByType(booster), LoseNotice.PictureSize));
        return Row(LoseNotice.PictureSize * .2f, pictures.PopInTurn(first: .15, apart: .15));
    }
}
