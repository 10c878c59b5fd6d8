using Wemble.Level;
using Wemble.Meta;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Makes this room's dialogs known to the run, and plugs the teams in.</summary>
static class ClanSetup
{
    const FeaturesType Me = FeaturesType.Clan;

    public static void Register(Run run)
    {
        using var here = run.Enter();
        RegisterDialogs(run.Get<Templates>());
        var (clans, map) = (run.Get<ClanContainer>(), run.Get<MapSockets>());
        MainContainer.JwtContainer.Connected += clans.InitializeClan;
        MainContainer.MetaInventory.LastLevelUpdated += _ => clans.UpdateLevel();
        map.MapButtons.Add(Me, () => clans.IsActive ? MetaHudPanel.MapButton("map-team", clans.Open).Named("teams").Holding(clans.IsClanUnlocked ? [] : Lock()) : null);
        map.Entered.Add(Me, clans.TryToShowClanIntroPopup);
        map.MessagesShown.Add(Me, clans.FetchInboxRows);
        run.Get<DebugSockets>().Options.Add(Me, new ClanOptions());
    }

    /// <summary>Before its level too the button leads in: to what teams are, and to the top list.</summary>
    static Component[] Lock() =>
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
