using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The Rocket Race's icon on the map. It shows the time until the race ends, or that the player can start or claim.</summary>
sealed class RocketTournamentIconView : ContestIcon
{
    const double WaitSeconds = 1.5, StaySeconds = 1, FlySeconds = .5;
    static readonly Vector2 besideIcon = new(-190, 0);

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    public RocketTournamentIconView() : base(() => "map-rocket-race", OnTapped, RankOnBadge)
    {
        IsThere = () => IsActive;
        UpperText = TimerText;
        IsMarked = () => MustClaim || (!IsUserJoined && RocketTournamentPreRequirmentPref.ItemCollected >= Logic.TicketSize);
    }

    /// <summary>The player's rank in the running race. 0 hides the badge.</summary>
    static int RankOnBadge() => IsUserJoined && !MustClaim ? Math.Max(0, Rank) : 0;

    static string TimerText()
    {
        Logic.SwitchToClaimIfOver();
        if (MustClaim) return LocalizationTerms.General.Utils.Claim;
        return IsUserJoined ? ContestParts.TimeUntil(Logic.ExpectedEnd) : LocalizationTerms.General.Utils.Start;
    }

    static void OnTapped()
    {
        if (IsUserJoined) MainContainer.PopupManager.RequestDialog<BasePopup>(RocketTournamentLeaderboardPopup.Path);
        else ContestParts.WithProfile(OpenJoinDialog);
    }

    static void OpenJoinDialog()
    {
        bool isTicketFull = RocketTournamentPreRequirmentPref.IsJoinToTournamentActive;
        MainContainer.PopupManager.RequestDialog<BasePopup>(isTicketFull
            ? RocketTournamentStartPopup.Path : RocketTournamentPreRequirementPopup.Path);
    }

    protected override void Enabled() => Run.Get<RaceUpload>().PointsConfirmed += OnPointsConfirmed;
    protected override void Disabled() => Run.Get<RaceUpload>().PointsConfirmed -= OnPointsConfirmed;

    void OnPointsConfirmed(int items) => Begin(AnimateItemCollected(items));

    /// <summary>Shows how many items the server has just confirmed, and moves them into the icon.</summary>
    IEnumerator<Wait> AnimateItemCollected(int items)
    {
        yield return Wait.Seconds(WaitSeconds);
        var itemsLabel = AddPart(() =>
            Row(4, Icon(Logic.ScorePicture, 90), WhiteText($"+{Digits(items)}", 60, Theme.Ink)).PopsIn(after: 0).At(.5f, .4f));
        itemsLabel.Layout().Offset = besideIcon;
        yield return Wait.Seconds(StaySeconds);
        itemsLabel.Object.ScaleTo(.3f, FlySeconds).With(Ease.InQuad);
        yield return Wait.For(itemsLabel.Slide(Vector2.Zero, FlySeconds).With(Ease.InBack));
        itemsLabel.Object.Destroy();
        PictureComponent.Object.Punch(new(.2f, .2f, 0), .4, swings: 3);
        PictureComponent.Object.StartBurst("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
    }
}
