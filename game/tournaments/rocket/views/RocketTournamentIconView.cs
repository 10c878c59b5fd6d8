using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

sealed class RocketTournamentIconView : ContestIcon
{
    const double WaitSeconds = 1.5, StaySeconds = 1, FlySeconds = .5;
    static readonly Vector2 beside = new(-190, 0);

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    public RocketTournamentIconView() : base(() => "map-rocket-race", Open, () => IsUserJoined && !MustClaim ? Math.Max(0, Rank) : 0)
    {
        IsThere = () => IsActive;
        Timer = Words;
        IsMarked = () => MustClaim || (!IsUserJoined && RocketTournamentPreRequirmentPref.ItemCollected >= Logic.Ticket);
    }

    static string Words()
    {
        Logic.NoticeEnd();
        return MustClaim ? LocalizationTerms.General.Utils.Claim : IsUserJoined ? ContestParts.TimeUntil(Logic.End) : LocalizationTerms.General.Utils.Start;
    }

    static void Open()
    {
        if (IsUserJoined) MainContainer.PopupManager.RequestDialog<BasePopup>(RocketTournamentLeaderboardPopup.Path);
        else ContestParts.WithProfile(() => MainContainer.PopupManager.RequestDialog<BasePopup>(
            RocketTournamentPreRequirmentPref.IsJoinToTournamentActive ? RocketTournamentStartPopup.Path : RocketTournamentPreRequirementPopup.Path));
    }

    protected override void Enabled() => Run.Get<RaceUpload>().Arrived += AnimateScoreToEvent;
    protected override void Disabled() => Run.Get<RaceUpload>().Arrived -= AnimateScoreToEvent;

    void AnimateScoreToEvent(int items) => Begin(AnimateItemCollected(items));

    /// <summary>They pop up beside the icon and hop into it.</summary>
    IEnumerator<Wait> AnimateItemCollected(int items)
    {
        yield return Wait.Seconds(WaitSeconds);
        Component haul = null!;
        Add(() => [haul = Row(4, Icon(Logic.Counted, 90), Bright($"+{Digits(items)}", 60, Theme.Ink)).PopsIn(after: 0).At(.5f, .4f)]);
        haul.Seat().Offset = beside;
        yield return Wait.Seconds(StaySeconds);
        haul.Object.ScaleTo(.3f, FlySeconds).With(Ease.InQuad);
        yield return Wait.For(haul.Slide(Vector2.Zero, FlySeconds).With(Ease.InBack));
        haul.Object.Destroy();
        Picture.Object.Punch(new(.2f, .2f, 0), .4, swings: 3);
        Picture.Object.Throw("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
    }
}
