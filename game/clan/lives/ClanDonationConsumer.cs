namespace Wemble.Clan;

/// <summary>
/// Collects the hearts that teammates have given. The server removes them, and the game adds them to the player's hearts, exactly once.
/// </summary>
/// <remarks>
/// A collection is saved before the request is sent. If the reply is lost, the next list of donations tells what has happened: the server
/// gives the rest of a donation a new id, so if the old id is gone, the hearts were collected.
/// </remarks>
sealed class ClanDonationConsumer
{
    const string UnansweredKey = "Clan_Unanswered_Collection", CollectedKey = "Clan_Collections";
    const int MaxRemembered = 30;

    /// <summary>SAVE: the names of the members.</summary>
    /// <param name="Bucket">The id of the donation.</param>
    /// <param name="Donors">Null if an earlier version has saved it.</param>
    sealed record Collection(string Bucket, int Lives, string[]? Donors = null);

    bool isCollecting;

    /// <summary>How many collections were started in this run.</summary>
    int startedCollections;

    static ClanController Client => ClanController.Current;

    /// <summary>The collection whose reply the game hasn't got yet. Null if there is none.</summary>
    static Collection? Unanswered
    {
        get => ClanPrefs.GetObject<Collection>(UnansweredKey);
        set => ClanPrefs.SetObject(UnansweredKey, value);
    }

    /// <summary>The last collections that were successful.</summary>
    static Collection[] Collected
    {
        get => ClanPrefs.GetObject<Collection[]>(CollectedKey) ?? [];
        set => ClanPrefs.SetObject(CollectedKey, value);
    }

    /// <summary>How many hearts of a donation the player has room for.</summary>
    public static int CollectableHearts(Donation donation) => Math.Min(MainContainer.MetaInventory.NeededHeart, donation.Donors.Count);

    /// <summary>Fetches the donations, and finds out what has become of a collection without a reply.</summary>
    public async Task<ClanFailureResponse?> RefreshDonations()
    {
        // If a collection is running now, or starts meanwhile, the list may be older than its result.
        int? countAtStart = isCollecting ? null : startedCollections;
        var failure = await Client.Donations.RefreshDonations();
        if (failure != null) return failure;
        if (countAtStart != startedCollections) return null;

        if (Unanswered is { } collection)
        {
            bool isIdGone = Client.Models.Donations!.All(donation => donation.ID != collection.Bucket);
            Settle(isDone: isIdGone);
        }
        await CollectAgain();
        return null;
    }

    /// <summary>
    /// A server that was restored from a backup offers hearts again that were collected since. They are collected there again, and not
    /// added here.
    /// </summary>
    static async Task CollectAgain()
    {
        var collected = Collected;
        foreach (var donation in Client.Models.Donations!)
        {
            int hearts = donation.Donors.Count(donor =>
                Array.Exists(collected, collection => collection.Bucket == donation.ID && collection.Donors!.Contains(donor.ID)));
            if (hearts > 0 && await IsOwnServer()) await Client.Donations.ConsumeDonations(donation.ID, hearts);
        }
    }

    /// <summary>
    /// Whether the teams are on our own server, which gives the rest of a donation a new id. On another server a known id may hold new
    /// hearts.
    /// </summary>
    /// <returns>False if the server doesn't answer.</returns>
    static async Task<bool> IsOwnServer()
    {
        bool isPlayerFetched = Client.Models.Me.ID != "";
        if (!isPlayerFetched) await Client.Users.RefreshMe();
        return Client.Models.Me.WaitSeconds != null;  // only our own server sends it
    }

    public async Task<ClanFailureResponse?> TryConsumeDonation(Donation donation)
    {
        // First find out what has become of an earlier collection.
        if (Unanswered is { } earlier)
        {
            var failure = await RefreshDonations();
            if (failure != null) return failure;
            bool isCollected = earlier.Bucket == donation.ID && Client.Models.Donations!.All(other => other.ID != donation.ID);
            if (isCollected) return null;
        }
        int hearts = CollectableHearts(donation);
        if (hearts <= 0) return null;
        return await Collect(new(donation.ID, hearts, [.. donation.Donors.Take(hearts).Select(donor => donor.ID)]));
    }

    async Task<ClanFailureResponse?> Collect(Collection collection)
    {
        Unanswered = collection;
        isCollecting = true;
        startedCollections++;
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        var failure = isSaved ? await Client.Donations.ConsumeDonations(collection.Bucket, collection.Lives) : ClanFailureResponse.Unsaved;
        isCollecting = false;

        // After any other failure the next list of donations has to tell whether the hearts were collected.
        if (failure == null || failure.IsRefusal) Settle(isDone: failure == null);
        return failure;
    }

    /// <summary>Ends the unanswered collection, and adds its hearts if they were collected.</summary>
    static void Settle(bool isDone)
    {
        if (isDone && Unanswered is { } collection)
        {
            MainContainer.MetaInventory.AddEarnedHearts(collection.Lives);
            if (collection.Donors != null) Collected = [.. Collected.TakeLast(MaxRemembered - 1), collection];
        }
        Unanswered = null;
    }
}
