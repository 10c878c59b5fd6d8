namespace Wemble.Clan;

/// <summary>
/// Turns waiting lives into hearts, once. A collection is noted before it is sent. The server gives what is left of a bucket a new
/// id, so a noted id that is gone from the next list was collected, though no answer came.
/// </summary>
sealed class ClanDonationConsumer
{
    const string Key = "Clan_Unanswered_Collection", CollectedKey = "Clan_Collections";
    const int MostRemembered = 30;

    /// <summary>SAVE: the members' names.</summary>
    /// <param name="Donors">Earlier versions don't note them.</param>
    sealed record Collection(string Bucket, int Lives, string[]? Donors = null);

    bool isCollecting;
    int collections;

    static ClanController Client => ClanController.Current;
    static Collection? Note { get => ClanPrefs.Note<Collection>(Key); set => ClanPrefs.SetNote(Key, value); }

    /// <summary>The last ones.</summary>
    static Collection[] Collected { get => ClanPrefs.Note<Collection[]>(CollectedKey) ?? []; set => ClanPrefs.SetNote(CollectedKey, value); }

    /// <summary>How many of its lives there is room for.</summary>
    public static int Fitting(Donation donation) => Math.Min(MainContainer.MetaInventory.NeededHeart, donation.Donors.Count);

    /// <summary>A list that was asked for before a collection had ended says nothing about it.</summary>
    public async Task<ClanFailureResponse?> RefreshDonations()
    {
        int? before = isCollecting ? null : collections;
        var failure = await Client.Donations.RefreshDonations();
        if (failure != null || before != collections) return failure;
        if (Note is { } note) Settle(isDone: Client.Models.Donations!.All(donation => donation.ID != note.Bucket));
        await TellAgain();
        return null;
    }

    /// <summary>A server that was restored from a backup offers hearts again that were collected since. They are collected there again, and not added here.</summary>
    static async Task TellAgain()
    {
        // Only our own server tells the wait, and gives each bucket a new id. Elsewhere a known id may hold new hearts.
        bool isOtherServer = Client.Models.Me is { ID: not "", WaitSeconds: null };
        if (isOtherServer) return;
        var all = Collected;
        foreach (var donation in Client.Models.Donations!)
            if (donation.Donors.Count(donor => Array.Exists(all, one => one.Bucket == donation.ID && one.Donors!.Contains(donor.ID))) is > 0 and var lives)
                await Client.Donations.ConsumeDonations(donation.ID, lives);
    }

    public async Task<ClanFailureResponse?> TryConsumeDonation(Donation donation)
    {
        if (Note is { } earlier)
        {
            if (await RefreshDonations() is { } unknown) return unknown;
            if (earlier.Bucket == donation.ID && Client.Models.Donations!.All(other => other.ID != donation.ID)) return null;
        }
        return Fitting(donation) is > 0 and var lives ? await Consume(new(donation.ID, lives, [.. donation.Donors.Take(lives).Select(donor => donor.ID)])) : null;
    }

    async Task<ClanFailureResponse?> Consume(Collection wish)
    {
        (Note, isCollecting, collections) = (wish, true, collections + 1);
        var failure = !await Run.Current.Get<Prefs>().TryFlush() ? ClanFailureResponse.Unsaved : await Client.Donations.ConsumeDonations(wish.Bucket, wish.Lives);
        isCollecting = false;
        if (failure is null or { IsRefusal: true }) Settle(isDone: failure == null);
        return failure;
    }

    static void Settle(bool isDone)
    {
        if (isDone && Note is { } note)
        {
            MainContainer.MetaInventory.AddEarnedHearts(note.Lives);
            if (note.Donors != null) Collected = [.. Collected.TakeLast(MostRemembered - 1), note];
        }
        Note = null;
    }
}
