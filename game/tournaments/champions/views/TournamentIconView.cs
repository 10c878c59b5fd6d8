using static Wemble.Tournaments.ChallengePref;

namespace Wemble.Tournaments;

static class TournamentIconView
{
    public static Component Make() => Parts.Part("champions", new ContestIcon(Picture, Open, () => IsClaimMode ? 0 : CurrentPosition)
    {
        IsThere = () => IsActive, Timer = Words, IsMarked = () => IsClaimMode,
    });

    static string Picture() => IsActive && (Running ?? Offer)?.RewardContent.ServerConfig is { IsShowdownGameMode: true } ? "map-champions-cash" : "map-champions";

    static string Words()
    {
        TournamentLogic.Current.NoticeEnd();
        if (IsUserAddedToTournament) return IsClaimMode ? LocalizationTerms.General.Utils.Claim : ContestParts.TimeUntil(TournamentLogic.Current.End);
        return Offer is { } offer ? ContestParts.TimeUntil(ContestTimes.Moment(offer.FinishTime)) : LocalizationTerms.General.Utils.Start;
    }

    static void Open()
    {
        if (ContestParts.NeedsNetwork(LocalizationTerms.General.Popup.Tournament.InternetErr)) ShowPreparedDialog(joinsByItself: false);
    }

    public static void ShowPreparedDialog(bool joinsByItself)
    {
        if (IsUserAddedToTournament) MainContainer.PopupManager.RequestDialog<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        else MainContainer.PopupManager.RequestDialog<TournamentStartPopup>(TournamentStartPopup.Path, start => start.JoinsByItself = joinsByItself);
    }
}
