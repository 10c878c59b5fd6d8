using System.ComponentModel;

namespace Wemble.Clan;

[Category("Teams")]
sealed class ClanOptions
{
    [Option("The teams' introduction has greeted the player.")]
    public bool IntroductionSeen { get => ClanPrefs.ShowClanIntroPopupDone; set => ClanPrefs.ShowClanIntroPopupDone = value; }

    [Option("They have had the gift for joining a team.")]
    public bool JoiningGiftGiven { get => ClanPrefs.HasReceivedTeamJoiningReward; set => ClanPrefs.HasReceivedTeamJoiningReward = value; }

    [Option("The teams' lessons come again.")]
    public void RepeatTeamLessons() => ClanTutorial.SetAllDone(false);

    [Option("The teams' lessons count as seen.")]
    public void SkipTeamLessons() => ClanTutorial.SetAllDone(true);
}
