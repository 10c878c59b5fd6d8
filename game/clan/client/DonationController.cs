namespace Wemble.Clan;

public sealed class DonationController(ModelsContainer models)
{
    sealed record Inbox(Donation?[]? buckets = null);
    sealed record Reply(Inbox? inbox_donated_hearts = null);

    readonly ModelWriter<Reply> inbox =
        new(reply => models.Donations = ReadDonations(reply), whenEmpty: () => models.Donations = []);

    /// <summary>The donations in a reply. If the server lists one twice, it counts once.</summary>
    static Donation[] ReadDonations(Reply reply) =>
        [.. (reply.inbox_donated_hearts?.buckets ?? []).OfType<Donation>().DistinctBy(donation => donation.ID)];

    public Task<ClanFailureResponse?> AskForDonation() => RequestController.Send(ClanRequests.AskForDonation());
    public Task<ClanFailureResponse?> Donate(string requester) => RequestController.Send(ClanRequests.SendDonation(requester));
    public Task<ClanFailureResponse?> RefreshDonations() => inbox.Fetch(ClanRequests.RefreshDonations());
    public Task<ClanFailureResponse?> ConsumeDonations(string id, int count) => inbox.SendChange(ClanRequests.ConsumeDonations(id, count));
}
