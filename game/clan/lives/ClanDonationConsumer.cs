namespace Wemble.Clan;

/// <summary>
/// Turns waiting lives into hearts, once. A collection is noted before it is sent. The server gives what is left of a bucket a new
/// id, so a noted id that is gone from the next list was collected, though no answer came.
/// </summary>
sealed class ClanDonationConsumer
{
    const string Key = "Clan_Unanswered_Collection";

    /// <summary>SAVE: the members' names.</summary>
    sealed record Unanswered(string Bucket, int Lives);

    bool isCollecting;
    int collections;

    static ClanController Client => ClanController.Current;
    static Unanswered? Note { get => ClanPrefs.Note<Unanswered>(Key); set => ClanPrefs.SetNote(Key, value); }

    /// <summary>How many of its lives there is room for.</summary>
    public static int Fitting(Donation donation) => Math.Min(MainContainer.MetaInventory.NeededHeart, donation.Donors.Count);

    /// <summary>A list that was asked for before a collection had ended says nothing about it.</summary>
    public async Task<ClanFailureResponse?> RefreshDonations()
    {
        int? before = isCollecting ? null : collections;
        var failure = await Client.Donations.RefreshDonations();
        if (failure == null && before == collections && Note is { } note) Settle(isDone: Client.Models.Donations!.All(donation => donation.ID != note.Bucket));
        return failure;
    }

    public async Task<ClanFailureResponse?> TryConsumeDonation(Donation donation)
    {
        if (Note is { } earlier)
        {
            if (await RefreshDonations() is { } unknown) return unknown;
            if (earlier.Bucket == donation.ID && Client.Models.Donations!.All(other => other.ID != donation.ID)) return null;
        }
        return Fitting(donation) is > 0 and var lives ? await Consume(new(donation.ID, lives)) : null;
    }

    async Task<ClanFailureResponse?> Consume(Unanswered wish)
    {
        (Note, isCollecting, collections) = (wish, true, collections + 1);
        var failure = !await Run.Current.Get<Prefs>().TryFlush() ? ClanFailureResponse.Unsaved : await Client.Donations.ConsumeDonations(wish.Bucket, wish.Lives);
        isCollecting = false;
        if (failure is null or { IsRefusal: true }) Settle(isDone: failure == null);
        return failure;
    }

    static void Settle(bool isDone)
    {
        if (isDone && Note is { } note) MainContainer.MetaInventory.TakeHearts(note.Lives);
        Note = null;
    }
}
