using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Tournaments.RocketTournamentPreRequirmentPref;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// Shows the ticket for the Rocket Race. The player fills it with items from won levels. A full ticket gives infinite hearts for an hour,
/// and lets the player join a race.
/// </summary>
sealed class RocketTournamentPreRequirementPopup : BasePopup
{
    public const string Path = "popups/rocket-ticket";
    const int HeartMinutes = 60;
    const double WaitSeconds = .5, CountSeconds = .9, FillSeconds = 1;

    readonly RocketTournamentLogic logic = RocketTournamentLogic.Current;

    /// <summary>The number of items on the bar, and the number up to which the bar is filled. The first one counts faster.</summary>
    float shownCount = ItemCollectedLastOpen, filledCount = ItemCollectedLastOpen;
    Component itemIcon = null!;
    bool isCounting;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => ContestParts.Entry(LocalizationTerms.Contest.Race.Title, CloseSelf, new RaceWindow().View,
        Icon("race-ticket", 380).Breathes(1.04f),
        Speech(ContestParts.Format(
            LocalizationTerms.Fixed.RocketTournament.Invitation, Digits(logic.TicketSize), logic.GetItemTypeString()))
            .Sized(36).Fill(),
        logic.HowToCollect is { } how ? Caption(how).Sized(32).Fill() : null,
        Row(10, itemIcon = Icon(logic.ScorePicture, 96),
            Bar(480, FilledPart, CountText, 56).WithoutGliding(),
            Icon("heart-infinite", 96)),
        Button(LocalizationTerms.General.Utils.Play, Play).AtLeast(420).Named("go on"));

    /// <summary>How much of the ticket's bar is filled, from 0 to 1.</summary>
    float FilledPart() => logic.TicketSize <= 0 ? 1 : Math.Min(1, filledCount / logic.TicketSize);

    string CountText() => $"{Digits(Math.Min((int)shownCount, logic.TicketSize))}/{Digits(logic.TicketSize)}";

    protected override void Started() => Begin(FillTicket());

    /// <summary>
    /// Fills the bar with the newly collected items. If the ticket is full, gives the hearts (only the first time) and opens the dialog to
    /// join the race.
    /// </summary>
    IEnumerator<Wait> FillTicket()
    {
        int target = Math.Min(ItemCollected, logic.TicketSize);
        bool hasNewItems = ItemCollectedLastOpen < target;
        if (hasNewItems)
        {
            isCounting = true;
            yield return Wait.Seconds(WaitSeconds);
            itemIcon.Object.ScaleTo(1.2f, .3).With(Ease.OutBack).Loop(4, yoyo: true);
            PlindoAudio.Play(AudioLibrary.STAR);
            Object.Animate(shownCount, target, CountSeconds, now => shownCount = (float)now);
            yield return Wait.For(Object.Animate(filledCount, target, FillSeconds, now => filledCount = (float)now));
            shownCount = target;
            isCounting = false;
            if (IsClosing) yield break;
            ItemCollectedLastOpen = target;
        }
        if (target < logic.TicketSize) yield break;

        IsJoinToTournamentActive = true;
        var presents = new List<Present>();
        if (hasNewItems)  // otherwise the ticket was already full the last time, and has given the hearts then
        {
            var hearts = new RewardItem(RewardType.InfiniteHeart, HeartMinutes);
            var debt = MainContainer.OwedRewards.Owe(source: null, hearts);
            presents.Add(new(debt, Box: "red"));
        }
        Present.ShowAll(presents, () => MainContainer.PopupManager.ShowDialog<RocketTournamentStartPopup>(RocketTournamentStartPopup.Path));
        CloseNow();
    }

    void Play()
    {
        if (isCounting) return;
        if (!RaceWindow.CheckRaceIsOpen(LocalizationTerms.General.Error.InternetConnection)) return;
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }
}
