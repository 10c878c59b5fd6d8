using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Registers the dialogs of this folder, and adds the teams to the map.</summary>
static class ClanSetup
{
    const FeaturesType ThisFeature = FeaturesType.Clan;

    public static void Register(Run run)
    {
        using var here = run.Enter();  // MainContainer needs a current run
        RegisterDialogs(run.Get<Templates>());
        var clans = run.Get<ClanContainer>();
        var map = run.Get<MapSockets>();
        MainContainer.JwtContainer.Connected += clans.InitializeClan;
        MainContainer.MetaInventory.LastLevelUpdated += _ => clans.SendPlayersLevel();
        map.MapButtons.Add(ThisFeature, () => clans.IsActive ? MakeMapButton(clans) : null);
        map.Entered.Add(ThisFeature, clans.TryToShowClanIntroPopup);
        map.MessagesShown.Add(ThisFeature, clans.FetchInboxRows);
        run.Get<DebugSockets>().Options.Add(ThisFeature, new ClanOptions());
    }

    static Component MakeMapButton(ClanContainer clans) =>
        MetaHudPanel.MapButton("map-team", clans.Open).Named("teams").Holding(clans.IsClanUnlocked ? [] : LockSign());

    /// <summary>
    /// A lock with the level from which players can join teams. The button works before that too: it shows what teams are, and the
    /// leaderboard.
    /// </summary>
    static Component[] LockSign() =>
        [Icon("lock", 54).At(1, 0, 12, -14), Strip(Text(LevelName.Of(ClanConfig.Teams.UnlockedLevel)), width: 136).At(.5f, 1, 0, 14)];

    static void RegisterDialogs(Templates templates)
    {
        templates.Register<ClanGamePopup>(ClanGamePopup.Path);
        templates.Register<ClanInfoPopup>(ClanInfoPopup.Path);
        templates.Register<ClanIntroPopup>(ClanIntroPopup.Path);
        templates.Register<ClanTeamInfoPopup>(ClanTeamInfoPopup.Path);
        templates.Register<ClanAboutMyTeamPopup>(ClanAboutMyTeamPopup.Path);
        templates.Register<ClanSearchPopup>(ClanSearchPopup.Path);
        templates.Register<EditTeamPopup>(EditTeamPopup.Path);
        templates.Register<ClanTeamBadgePopup>(ClanTeamBadgePopup.Path);
        templates.Register<ClanClaimRewardPopup>(ClanClaimRewardPopup.Path);
        templates.Register<ClanConfirmBoxPopup>(ClanConfirmBoxPopup.Path);
    }
}
