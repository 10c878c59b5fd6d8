using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Shows the reward for joining a team. The game doesn't open it: the player gets the reward in a gift box.</summary>
sealed class ClanClaimRewardPopup : MessagePopup
{
    public const string Path = "popups/clan-reward";

    protected override Component Build() =>
        Notice(LocalizationTerms.Clan.Title, InventoryReward.Make(ClanConfig.Teams.TeamJoiningReward, 180),
        LocalizationTerms.Clan.Intro.Gift, Button(LocalizationTerms.Clan.Tabs.Confirm, Close).AtLeast(300).Named("go on"));
}
