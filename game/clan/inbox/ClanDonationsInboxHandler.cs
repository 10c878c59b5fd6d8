using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Keeps a row in the inbox for each bucket of lives; without any, one that says that they are on their way or didn't come.</summary>
sealed class ClanDonationsInboxHandler
{
    const string Id = "Clan_INBOX_ELEMENT_ID_DONATIONS_";
    const int Order = 1;

    readonly ClanDonationConsumer consumer = new();
    readonly ClanContentRefresher refresher;

    public ClanDonationsInboxHandler() => refresher = new(consumer.RefreshDonations, UpdateInboxState);

    static InboxManager Inbox => MainContainer.InboxManager;

    public void Fetch() => refresher.TryRefreshContent();

    void UpdateInboxState()
    {
        Inbox.UnRegisterInboxElementByMatchingWildcardPattern(Id + "*");
        var donations = ClanController.Current.Models.Donations ?? [];
        Inbox.Hearts = donations.Sum(donation => donation.Donors.Count);
        foreach (var donation in donations.DistinctBy(donation => donation.ID))
            Inbox.RegisterInboxElement(Id + donation.ID, Order, () => new ClanDonationInboxElement(), new ClanDonationInboxElementData(donation, Collect));
        if (donations.Count == 0 && refresher.IsRefreshing) Inbox.RegisterInboxElement(Id + "LIST_REFRESHING_IN_PROGRESS", Order, () => new ClanNoticeInboxElement(), OnItsWay);
        else if (donations.Count == 0 && refresher.Error != null) Inbox.RegisterInboxElement(Id + "LIST_REFRESHING_FAILED", Order, () => new ClanNoticeInboxElement(), Failed);
        Inbox.Redraw();
    }

    static ClanNotice OnItsWay => new("inbox", "chat-theirs", LocalizationTerms.Clan.Inbox.ClanDonationsListRefreshingInProgressInboxElement.MainText);

    ClanNotice Failed => new("mishap", "chat-theirs", LocalizationTerms.Clan.Inbox.ClanDonationsListRefreshingFailedInboxElement.MainText)
    {
        Button = (LocalizationTerms.Clan.Retry, Fetch),
    };

    void Collect(ClanDonationInboxElement row)
    {
        if (ClanDonationConsumer.Fitting(row.Data.DonationModel) == 0) row.ShowYourLivesAreAlreadyFullAnimatedError();
        else Run.Current.Watch(Consume(row), "collecting lives");
    }

    async Task Consume(ClanDonationInboxElement row)
    {
        int before = MainContainer.MetaInventory.Heart;
        bool isDone = await ClanErrorUtilities.Succeeds(() => consumer.TryConsumeDonation(row.Data.DonationModel));
        if (isDone && !row.IsGone) row.PlayReceivedDonationsAnimation(MainContainer.MetaInventory.Heart - before);
        UpdateInboxState();
        Fetch();  // after a failure it settles the collection, or drops a row that the server no longer has
    }
}
