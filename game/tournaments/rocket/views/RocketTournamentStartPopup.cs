using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Shown when the player's ticket is full. The button joins a race.</summary>
sealed class RocketTournamentStartPopup : BasePopup
{
    public const string Path = "popups/rocket-start";

    readonly RocketTournamentLogic logic = RocketTournamentLogic.Current;
    RaceWindow window = null!;
    bool isJoining;

    protected override Component Build() => ContestParts.Entry(LocalizationTerms.Contest.Race.Title, CloseSelf, (window = new()).View,
        Layers(Rays(620).At(.5f, .5f), Icon("race-ticket", 400).Breathes()),
        Row(Theme.Gap, Icon(logic.ScorePicture, 110),
            Speech(ContestParts.Format(LocalizationTerms.Contest.Race.Ready, logic.GetItemTypeString())).Sized(38).Wide(510))
            .Inset().Fill(),
        Button(LocalizationTerms.Contest.Race.Join, JoinTournament).AtLeast(460).Named("go on"));

    protected override void Started() => Run.Watch(RaceJoin.LoadLeagueInfo(), "reading the league");

    void JoinTournament()
    {
        if (!RaceWindow.CheckRaceIsOpen(LocalizationTerms.General.Popup.Tournament.InternetErr)) return;
        ContestParts.WithProfile(() => Run.Watch(Join(), "joining the race"));
    }

    async Task Join()
    {
        if (isJoining || RocketTournamentPref.IsUserJoined) return;
        isJoining = true;
        string? errorMessage = await Waiting.For(RaceJoin.TryToJoinRocketTournament);
        isJoining = false;
        if (IsGone) return;
        if (errorMessage != null) PurchaseFeedback.ShowFailure(errorMessage);
        else Begin(LiftOff());  // the rocket starts, and the ranking opens
    }

    IEnumerator<Wait> LiftOff()
    {
        IsClosing = true;
        yield return Wait.Seconds(window.Launch());
        MainContainer.PopupManager.ShowDialog<RocketTournamentLeaderboardPopup>(RocketTournamentLeaderboardPopup.Path);
        CloseNow();
    }
}
