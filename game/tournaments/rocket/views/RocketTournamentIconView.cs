using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The Rocket Race's icon on the map. It shows the time until the race ends, or that the player can start or claim.</summary>
sealed class RocketTournamentIconView : ContestIcon
{
    const double WaitSeconds = 1.5;
    static readonly Vector2 besideIcon = new(-170, 0), belowItsPlace = new(-170, 70);

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    public RocketTournamentIconView() : base(() => "map-rocket-race", OnTapped, RankOnBadge)
    {
        IsThere = () => IsActive;
        UpperText = TimerText;
        IsMarked = () => !IsUserJoined && RocketTournamentPreRequirmentPref.ItemCollected >= Logic.TicketSize;
    }

    /// <summary>The player's rank in the race. 0 hides the badge.</summary>
    static int RankOnBadge() => IsUserJoined ? Math.Max(0, Rank) : 0;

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
        var label = AddPart(() => Row(4, Icon(Logic.ScorePicture, 90), WhiteText($"+{Digits(items)}", 60, Theme.Ink)).At(.5f, .4f));
        label.Layout().Offset = belowItsPlace;
        var block = label.Object.Add(new Block { FadesAsOne = true, Alpha = 0 });

        // The label rises to its place beside the icon, is squeezed and stretched there, and then disappears in the icon.
        yield return Wait.For(label.Object.Sequence()
            .At(0, Fade(1, .3))
            .At(0, label.Slide(besideIcon, .5).With(Ease.OutBack))
            .At(.5, label.Object.ScaleTo(new Vector3(.85f, 1, 1), .1))
            .At(.6, label.Object.ScaleTo(1, .1))
            .At(.7, label.Object.ScaleTo(new Vector3(1, 1.25f, 1), .1))
            .At(.8, label.Object.ScaleTo(1, .1))
            .At(1, label.Slide(Vector2.Zero, .7).With(Ease.OutBack))
            .At(1.3, label.Object.ScaleTo(0, .2))
            .At(1.3, Fade(0, .2))
            .At(1.4, OnArrived));
        label.Object.Destroy();

        Tween Fade(float alpha, double seconds) =>
            label.Object.Animate(1 - alpha, alpha, seconds, now => block.Alpha = (float)now);
    }

    void OnArrived()
    {
        PictureComponent.Object.Punch(new(.2f, .2f, 0), .4, swings: 3);
        PictureComponent.Object.StartBurst("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
    }
}
