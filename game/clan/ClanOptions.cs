using System.ComponentModel;

namespace Wemble.Clan;

[Category("Teams")]
sealed class ClanOptions
{
    [Option("Whether the player has seen the teams' introduction.")]
    public bool IntroductionSeen { get => ClanPrefs.ShowClanIntroPopupDone; set => ClanPrefs.ShowClanIntroPopupDone = value; }

    [Option("Whether the player has received the gift for joining a team.")]
    public bool JoiningGiftGiven { get => ClanPrefs.HasReceivedTeamJoiningReward; set => ClanPrefs.HasReceivedTeamJoiningReward = value; }

    [Option("Shows the teams' tutorials again.")]
    public void RepeatTeamLessons() => ClanTutorial.SetAllDone(false);

    [Option("Marks the teams' tutorials as seen.")]
    public void SkipTeamLessons() => ClanTutorial.SetAllDone(true);
}
