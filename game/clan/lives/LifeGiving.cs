namespace Wemble.Clan;

/// <summary>
/// Gives hearts to teammates, and pays the player the coins for them, exactly once. The server counts each given heart as a help point. A
/// gift is saved before the request is sent. If the reply is lost, the help points tell later whether the gift has arrived.
/// </summary>
sealed class LifeGiving
{
    const string PendingKey = "Clan_Unanswered_Gifts";

    /// <summary>
    /// The gifts for which the server's reply hasn't come yet, or was lost. SAVE: don't rename the members.
    /// </summary>
    /// <param name="PaidPoints">For how many help points the player has got coins.</param>
    sealed record PendingGifts(string Player, int PaidPoints, int Gifts);

    int runningRequests;

    /// <summary>How many gifts were sent in this run. If it changes during another request, a gift was sent meanwhile.</summary>
    int totalRequests;

    /// <summary>For how many help points the player has got coins.</summary>
    int paidPoints;

    static ClanController Client => ClanController.Current;

    static PendingGifts? Pending
    {
        get => ClanPrefs.GetObject<PendingGifts>(PendingKey);
        set => ClanPrefs.SetObject(PendingKey, value is { Gifts: > 0 } ? value : null);
    }

    static bool HasPendingGifts => Pending != null;

    /// <summary>Gives a heart to the teammate who has asked for it, and pays the player for that.</summary>
    public async Task<ClanFailureResponse?> Give(string requester)
    {
        ChangePendingGifts(+1);
        var failure = await SaveAndSendGift(requester);
        if (failure == null)
        {
            PayForGifts(1);
            ChangePendingGifts(-1);
            return null;
        }
        if (failure.IsRefusal) ChangePendingGifts(-1);  // a refused gift can't arrive any more
        if (!HasPendingGifts) return failure;

        // The server only tells how many gifts have arrived, not which. So if any has, the player sees no error, even if it was an
        // earlier gift.
        var (_, paidGifts) = await PayForArrivedGifts();
        return paidGifts > 0 ? null : failure;
    }

    /// <summary>
    /// Sends a gift. Saves the game first: if the player quits before the server replies, the game can find out later whether the gift has
    /// arrived.
    /// </summary>
    async Task<ClanFailureResponse?> SaveAndSendGift(string requester)
    {
        runningRequests++;
        totalRequests++;  // PayForArrivedGifts compares this number, to notice gifts that were sent while it was waiting
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        var failure = isSaved ? await Client.Donations.Donate(requester) : ClanFailureResponse.Unsaved;
        runningRequests--;
        return failure;
    }

    void ChangePendingGifts(int change) => Pending = new(Client.Models.Me.ID, paidPoints, (Pending?.Gifts ?? 0) + change);

    void PayForGifts(int gifts)
    {
        paidPoints += gifts;
        MainContainer.OwedRewards.Owe(source: null, new Inventory.RewardItem(RewardType.Coin, gifts * ClanConfig.Hearts.CoinRewardOfHelp))
            .CreditAll();
    }

    public async Task<ClanFailureResponse?> RefreshMe() => (await PayForArrivedGifts()).Failure;

    /// <summary>Asks the server how many of the pending gifts have arrived, and pays the player for them.</summary>
    async Task<(ClanFailureResponse? Failure, int PaidGifts)> PayForArrivedGifts()
    {
        bool wasGiving = runningRequests > 0;
        int countAtStart = totalRequests;
        var failure = await Client.Users.RefreshMe();
        if (failure != null) return (failure, 0);

        // If another gift was being sent meanwhile, nobody knows whether the server has already counted it.
        if (wasGiving || totalRequests != countAtStart) return (null, 0);

        var me = Client.Models.Me;
        int arrivedGifts = CountArrivedGifts(me);
        if (arrivedGifts > 0) PayForGifts(arrivedGifts);
        Pending = null;
        paidPoints = me.HelpPoints;  // the next gifts are counted from here
        return (null, arrivedGifts);
    }

    /// <summary>
    /// How many of the pending gifts have arrived. The server gives the player a help point for each one, so these are the points for
    /// which the player hasn't got any coins yet.
    /// </summary>
    static int CountArrivedGifts(User me)
    {
        var pending = Pending;
        if (pending == null || pending.Player != me.ID) return 0;
        int unpaidPoints = me.HelpPoints - pending.PaidPoints;
        return Math.Clamp(unpaidPoints, 0, pending.Gifts);
    }
}
