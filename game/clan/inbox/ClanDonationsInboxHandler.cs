using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>
/// Shows the hearts from teammates in the inbox, a row for each donation. If there are none, a row may say that they are being fetched, or
/// that this has failed.
/// </summary>
sealed class ClanDonationsInboxHandler
{
    const string IdPrefix = "Clan_INBOX_ELEMENT_ID_DONATIONS_";
    const int Order = 1;

    readonly ClanDonationConsumer consumer = new();
    readonly ClanContentRefresher refresher;

    public ClanDonationsInboxHandler() => refresher = new(consumer.RefreshDonations, UpdateInboxState);

    static InboxManager Inbox => MainContainer.InboxManager;

    public void Fetch() => refresher.TryRefreshContent();

    void UpdateInboxState()
    {
        Inbox.UnRegisterInboxElementByMatchingWildcardPattern(IdPrefix + "*");
        var donations = ClanController.Current.Models.Donations ?? [];
        foreach (var donation in donations)
        {
            Inbox.RegisterInboxElement(IdPrefix + donation.ID, Order, () => new ClanDonationInboxElement(),
                new ClanDonationInboxElementData(donation, Collect));
        }
        if (donations.Count == 0)
        {
            if (refresher.IsRefreshing) ShowNotice("LIST_REFRESHING_IN_PROGRESS", InProgress);
            else if (refresher.Error != null) ShowNotice("LIST_REFRESHING_FAILED", Failed);
        }
        Inbox.Redraw();
    }

    static void ShowNotice(string id, ClanNotice notice) =>
        Inbox.RegisterInboxElement(IdPrefix + id, Order, () => new ClanNoticeInboxElement(), notice);

    static ClanNotice InProgress =>
        new("inbox", "chat-theirs", LocalizationTerms.Clan.Inbox.ClanDonationsListRefreshingInProgressInboxElement.MainText);

    ClanNotice Failed => new("mishap", "chat-theirs", LocalizationTerms.Clan.Inbox.ClanDonationsListRefreshingFailedInboxElement.MainText)
    {
        Button = (LocalizationTerms.Clan.Retry, Fetch),
    };

    void Collect(ClanDonationInboxElement row)
    {
        if (ClanDonationConsumer.CollectableHearts(row.Data.DonationModel) == 0) row.ShowYourLivesAreAlreadyFullAnimatedError();
        else Run.Current.Watch(CollectHearts(row), "collecting lives");
    }

    async Task CollectHearts(ClanDonationInboxElement row)
    {
        int heartsBefore = MainContainer.MetaInventory.Heart;
        bool isDone = await ClanErrorUtilities.TrySend(() => consumer.TryConsumeDonation(row.Data.DonationModel));
        if (isDone && !row.IsGone) row.PlayReceivedDonationsAnimation(MainContainer.MetaInventory.Heart - heartsBefore);
        UpdateInboxState();
        Fetch();  // after a failure the new list shows whether the hearts were collected nevertheless
    }
}
