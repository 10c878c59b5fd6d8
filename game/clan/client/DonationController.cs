namespace Wemble.Clan;

/// <summary>Asks the team for hearts, gives hearts to teammates, and collects the hearts that the player was given.</summary>
public sealed class DonationController(ModelsContainer models)
{
    sealed record Inbox(Donation?[]? buckets = null);
    sealed record Reply(Inbox? inbox_donated_hearts = null);

    readonly ModelWriter<Reply> donationsWriter =
        new(reply => models.Donations = ReadDonations(reply), whenEmpty: () => models.Donations = []);

    /// <summary>The donations in a reply. If the server lists one twice, it counts once.</summary>
    static Donation[] ReadDonations(Reply reply) =>
        [.. (reply.inbox_donated_hearts?.buckets ?? []).OfType<Donation>().DistinctBy(donation => donation.ID)];

    public Task<ClanFailureResponse?> AskForDonation() => RequestController.Send(ClanRequests.AskForDonation());
    public Task<ClanFailureResponse?> Donate(string receiverId) => RequestController.Send(ClanRequests.SendDonation(receiverId));
    public Task<ClanFailureResponse?> RefreshDonations() => donationsWriter.Fetch(ClanRequests.RefreshDonations());
    public Task<ClanFailureResponse?> ConsumeDonations(string donationId, int heartCount) =>
        donationsWriter.SendChange(ClanRequests.ConsumeDonations(donationId, heartCount));
}
