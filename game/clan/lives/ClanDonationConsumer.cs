namespace Wemble.Clan;

/// <summary>
/// Collects the hearts that teammates have given. The server removes them, and the game adds them to the player's hearts, exactly once.
/// </summary>
/// <remarks>
/// A collection is saved before the request is sent. If the reply is lost, the next list of donations tells what has happened: after a
/// collection, the server gives the remaining hearts a new id. So if the old id is gone, the hearts were collected.
/// </remarks>
sealed class ClanDonationConsumer
{
    const string PendingKey = "Clan_Unanswered_Collection", CollectedKey = "Clan_Collections";
    const int MaxRememberedCollections = 30;

    /// <summary>SAVE: don't rename the members.</summary>
    /// <param name="Bucket">The id of the donation.</param>
    /// <param name="Lives">How many of its hearts are collected.</param>
    /// <param name="Donors">The ids of those who gave these hearts. Null if an earlier version has saved the collection.</param>
    sealed record Collection(string Bucket, int Lives, string[]? Donors = null)
    {
        public bool IsOf(Donation donation) => donation.ID == Bucket;
    }

    bool isCollectRequestRunning;

    /// <summary>Counts the requests, so that <see cref="RefreshDonations"/> notices one that began while it was waiting.</summary>
    int startedCollections;

    static ClanController Client => ClanController.Current;

    /// <summary>The collection for which the server's reply hasn't come yet, or was lost. Null if there is none.</summary>
    static Collection? PendingCollection
    {
        get => ClanPrefs.GetObject<Collection>(PendingKey);
        set => ClanPrefs.SetObject(PendingKey, value);
    }

    /// <summary>The last collections that were successful.</summary>
    static Collection[] SuccessfulCollections
    {
        get => ClanPrefs.GetObject<Collection[]>(CollectedKey) ?? [];
        set => ClanPrefs.SetObject(CollectedKey, value);
    }

    /// <summary>How many hearts of a donation the player has room for.</summary>
    public static int CollectableHearts(Donation donation) => Math.Min(MainContainer.MetaInventory.NeededHeart, donation.Donors.Count);

    /// <summary>Collects as many hearts of a donation as the player has room for.</summary>
    public async Task<ClanFailureResponse?> TryConsumeDonation(Donation donation)
    {
        if (PendingCollection is { } earlier)
        {
            // An earlier collection is still without a reply. If that collection was successful, RefreshDonations adds its hearts.
            var failure = await RefreshDonations();
            if (failure != null) return failure;

            bool isAlreadyCollected = earlier.IsOf(donation) && WasSuccessful(earlier);
            if (isAlreadyCollected) return null;
        }
        int hearts = CollectableHearts(donation);
        if (hearts <= 0) return null;
        string[] donorIds = [.. donation.Donors.Take(hearts).Select(donor => donor.ID)];
        return await Send(new(donation.ID, hearts, donorIds));
    }

    async Task<ClanFailureResponse?> Send(Collection collection)
    {
        PendingCollection = collection;
        isCollectRequestRunning = true;
        startedCollections++;

        // Save the pending collection before asking the server. If the player quits before the reply, the game can find out later whether
        // they must get the hearts.
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        var failure = isSaved ? await Client.Donations.ConsumeDonations(collection.Bucket, collection.Lives) : ClanFailureResponse.Unsaved;
        isCollectRequestRunning = false;

        // If the outcome is unknown, the collection stays pending.
        if (failure == null) FinishPendingCollection(wasSuccessful: true);
        else if (!failure.IsOutcomeUnknown) FinishPendingCollection(wasSuccessful: false);
        return failure;
    }

    /// <summary>
    /// Fetches the hearts that teammates have donated. If the player tried to collect hearts and the server's reply was lost, finds out
    /// whether these hearts were collected.
    /// </summary>
    public async Task<ClanFailureResponse?> RefreshDonations()
    {
        bool wasCollectRequestRunning = isCollectRequestRunning;
        int startedCollectionsBefore = startedCollections;
        var failure = await Client.Donations.RefreshDonations();
        if (failure != null) return failure;

        bool wasCollectingMeanwhile = wasCollectRequestRunning || startedCollections != startedCollectionsBefore;
        if (wasCollectingMeanwhile) return null;  // the fetched list may still contain the collected hearts

        // No request to collect hearts is running now. So if a collection is still pending, the server's reply to it was lost.
        if (PendingCollection is { } collection) FinishPendingCollection(WasSuccessful(collection));

        // A server that was restored from a backup offers hearts again that the player has already collected.
        await RemoveCollectedHeartsFromServer();
        return null;
    }

    /// <summary>Whether the server has carried out a collection. Then it no longer offers a donation with the old id.</summary>
    static bool WasSuccessful(Collection collection) => !Client.Models.Donations!.Any(collection.IsOf);

    /// <summary>
    /// Called when it is known whether the server has carried out the pending collection. If it has, the player gets the hearts.
    /// </summary>
    static void FinishPendingCollection(bool wasSuccessful)
    {
        if (wasSuccessful && PendingCollection is { } collection)
        {
            MainContainer.MetaInventory.AddEarnedHearts(collection.Lives);
            if (collection.Donors != null)  // an earlier version didn't save them
                SuccessfulCollections = [.. SuccessfulCollections.TakeLast(MaxRememberedCollections - 1), collection];
        }
        PendingCollection = null;
    }

    /// <summary>
    /// Removes hearts from the server that the player has already collected. The server offers them again if it was restored from a backup.
    /// </summary>
    static async Task RemoveCollectedHeartsFromServer()
    {
        var collections = SuccessfulCollections;
        foreach (var donation in Client.Models.Donations!)
        {
            int collectedHearts = CountCollectedHearts(donation, collections);
            if (collectedHearts == 0) continue;

            // A server program that somebody else has written can use the id of an old donation again. The game would then mistake new
            // hearts for collected ones, so it removes no hearts from such a server.
            if (await IsOurServerProgram()) await Client.Donations.ConsumeDonations(donation.ID, collectedHearts);
        }
    }

    /// <summary>How many hearts of this donation the player has already collected.</summary>
    static int CountCollectedHearts(Donation donation, Collection[] earlierCollections)
    {
        var collectionsOfDonation = earlierCollections.Where(collection => collection.IsOf(donation));
        var donorsOfCollectedHearts = collectionsOfDonation.SelectMany(collection => collection.Donors!);
        return donation.Donors.Count(donor => donorsOfCollectedHearts.Contains(donor.ID));  // each donor has given one heart
    }

    /// <summary>
    /// Whether the server runs our own program, and not one that somebody else has written. False if the server doesn't answer.
    /// </summary>
    static async Task<bool> IsOurServerProgram()
    {
        bool isPlayerFetched = Client.Models.Me.ID != "";
        if (!isPlayerFetched) await Client.Users.RefreshMe();
        return Client.Models.Me.HeartRequestWaitSeconds != null;  // only our program sends this value
    }
}
