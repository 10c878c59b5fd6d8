using static Wemble.Tournaments.ChampionsPref;

namespace Wemble.Tournaments;

/// <summary>The icon of the Champions' Contest on the map. A tap opens the contest's dialog.</summary>
static class TournamentIconView
{
    public static Component Make() => Parts.Part("champions", new ContestIcon(IconName, OnTapped, () => CurrentPosition)
    {
        IsThere = () => IsActive, UpperText = TimerText,
    });

    static string IconName()
    {
        if (!IsActive) return "map-champions";
        var contest = JoinedContest ?? JoinableContest;
        bool isForCash = contest?.RewardContent.ServerConfig?.IsShowdownGameMode == true;
        return isForCash ? "map-champions-cash" : "map-champions";
    }

    static string TimerText()
    {
        TournamentLogic.Current.SwitchToClaimIfOver();  // the time may have run out since the last call
        if (IsUserAddedToTournament)
            return IsClaimMode ? LocalizationTerms.General.Utils.Claim : ContestParts.TimeUntil(TournamentLogic.Current.ExpectedEnd);
        var contest = JoinableContest;
        if (contest == null) return LocalizationTerms.General.Utils.Start;  // a tap on the icon asks the server for a contest
        return ContestParts.TimeUntil(ContestTimes.FromUnixSeconds(contest.FinishTime));
    }

    static void OnTapped()
    {
        bool isOnline = ContestParts.CheckOnlineOrShowError(LocalizationTerms.General.Popup.Tournament.InternetErr);
        if (isOnline) ShowPreparedDialog(joinsAutomatically: false);
    }

    /// <summary>Opens the ranking if the player has joined the contest, or else the dialog to join it.</summary>
    /// <param name="joinsAutomatically">The player has already chosen to take part, so the dialog joins without another click.</param>
    public static void ShowPreparedDialog(bool joinsAutomatically)
    {
        if (IsUserAddedToTournament) MainContainer.PopupManager.RequestDialog<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        else MainContainer.PopupManager.RequestDialog<TournamentStartPopup>(TournamentStartPopup.Path,
            start => start.JoinsAutomatically = joinsAutomatically);
    }
}
