using System.Numerics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPreRequirmentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>The ticket: counts up what the last levels brought, and pays hearts when it is full.</summary>
sealed class RocketTournamentPreRequirementPopup : BasePopup
{
    public const string Path = "popups/rocket-ticket";
    const int HeartMinutes = 60;
    const double WaitSeconds = .5, CountSeconds = 1;

    readonly RocketTournamentLogic logic = RocketTournamentLogic.Current;
    float shown = ItemCollectedLastOpen;
    Component item = null!;
    bool isCounting;

    protected override bool GivesWay => true;

    protected override Component Build() => ContestParts.Entry(LocalizationTerms.Contest.Race.Title, CloseSelf, new RaceWindow().Part,
        Icon("race-ticket", 380).Breathes(1.04f),
        Speech(ContestParts.Fill(LocalizationTerms.Fixed.RocketTournament.Invitation, Digits(logic.Ticket), logic.GetItemTypeString())).Sized(36).Fill(),
        logic.HowToCollect is { } how ? Caption(how).Sized(32).Fill() : null,
        Row(10, item = Icon(logic.Counted, 96),
            Bar(480, () => logic.Ticket <= 0 ? 1 : Math.Min(1, shown / logic.Ticket), () => $"{Digits(Math.Min((int)shown, logic.Ticket))}/{Digits(logic.Ticket)}", 56).WithoutGliding(),
            Icon("heart-infinite", 96)),
        Button(LocalizationTerms.General.Utils.Play, Play).AtLeast(420).Named("go on"));

    protected override void Started() => Begin(PopulateProgress());

    IEnumerator<Wait> PopulateProgress()
    {
        int target = Math.Min(ItemCollected, logic.Ticket);
        bool isNews = ItemCollectedLastOpen < target;
        if (isNews)
        {
            isCounting = true;
            yield return Wait.Seconds(WaitSeconds);
            item.Object.Punch(new Vector3(.25f, .25f, 0), CountSeconds, swings: 4);
            PlindoAudio.Play(AudioLibrary.STAR);
            yield return Wait.For(Object.Value(shown, target, CountSeconds, now => shown = (float)now));
            (shown, isCounting) = (target, false);
            if (IsClosing) yield break;
            ItemCollectedLastOpen = target;
        }
        if (target < logic.Ticket) yield break;
        IsJoinToTournamentActive = true;
        Present[] hearts = isNews ? [new(MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.InfiniteHeart, HeartMinutes)), "red")] : [];
        Present.ShowAll(hearts, () => MainContainer.PopupManager.ShowDialog<RocketTournamentStartPopup>(RocketTournamentStartPopup.Path));
        CloseNow();
    }

    void Play()
    {
        if (isCounting || !RaceWindow.IsOpen(LocalizationTerms.General.Error.InternetConnection)) return;
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }
}
