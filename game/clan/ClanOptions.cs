using System.ComponentModel;

namespace Wemble.Clan;

sealed class ClanOptions
{
    const string Group = "Teams";

    [Category(Group)] public bool IntroductionSeen { get => ClanPrefs.ShowClanIntroPopupDone; set => ClanPrefs.ShowClanIntroPopupDone = value; }
    [Category(Group)] public bool JoiningGiftGiven { get => ClanPrefs.HasReceivedTeamJoiningReward; set => ClanPrefs.HasReceivedTeamJoiningReward = value; }

    [Category(Group)] public void RepeatTutorial() => ClanTutorial.SetAllDone(false);
    [Category(Group)] public void SkipTutorial() => ClanTutorial.SetAllDone(true);
}
