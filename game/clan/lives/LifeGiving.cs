namespace Wemble.Clan;

/// <summary>
/// Gives hearts to teammates, and pays the player the coins for them, exactly once. The server counts each given heart as a help point. A
/// gift is saved before the request is sent. If the reply is lost, the help points tell later whether the gift has arrived.
/// </summary>
sealed class LifeGiving
{
    const string UnansweredKey = "Clan_Unanswered_Gifts";

    /// <summary>The gifts whose replies the game hasn't got yet. SAVE: don't rename the members.</summary>
    /// <param name="PaidPoints">For how many help points the player has got coins.</param>
    sealed record UnansweredGifts(string Player, int PaidPoints, int Gifts);

    int runningRequests;

    /// <summary>How many gifts were sent in this run. If it changes during another request, a gift was sent meanwhile.</summary>
    int startedRequests;

    /// <summary>For how many help points the player has got coins.</summary>
    int paidPoints;

    static ClanController Client => ClanController.Current;

    static UnansweredGifts? Unanswered
    {
        get => ClanPrefs.GetObject<UnansweredGifts>(UnansweredKey);
        set => ClanPrefs.SetObject(UnansweredKey, value is { Gifts: > 0 } ? value : null);
    }

    static bool HasUnansweredGifts => Unanswered != null;

    /// <summary>Gives a heart to the teammate who has asked for it, and pays the player for that.</summary>
    public async Task<ClanFailureResponse?> Give(string requester)
    {
        ChangeUnansweredGifts(+1);
        var failure = await SaveAndSendGift(requester);
        if (failure == null)
        {
            PayForGifts(1);
            ChangeUnansweredGifts(-1);
            return null;
        }
        if (failure.IsRefusal) ChangeUnansweredGifts(-1);  // a refusal is an answer too
        if (!HasUnansweredGifts) return failure;

        // The server only tells how many gifts have arrived, not which. If any has, the player is paid now and sees no error.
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
        startedRequests++;  // so PayForArrivedGifts notices this gift, even if it is answered while that method waits
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        var failure = isSaved ? await Client.Donations.Donate(requester) : ClanFailureResponse.Unsaved;
        runningRequests--;
        return failure;
    }

    void ChangeUnansweredGifts(int change) => Unanswered = new(Client.Models.Me.ID, paidPoints, (Unanswered?.Gifts ?? 0) + change);

    void PayForGifts(int gifts)
    {
        paidPoints += gifts;
        MainContainer.OwedRewards.Owe(source: null, new Inventory.RewardItem(RewardType.Coin, gifts * ClanConfig.Hearts.CoinRewardOfHelp))
            .CreditAll();
    }

    public async Task<ClanFailureResponse?> RefreshMe() => (await PayForArrivedGifts()).Failure;

    /// <summary>Asks the server how many of the gifts without a reply have arrived, and pays the player for them.</summary>
    async Task<(ClanFailureResponse? Failure, int PaidGifts)> PayForArrivedGifts()
    {
        bool wasGiving = runningRequests > 0;
        int countAtStart = startedRequests;
        var failure = await Client.Users.RefreshMe();
        if (failure != null) return (failure, 0);

        // If another gift was being sent meanwhile, nobody knows whether the server has already counted it.
        if (wasGiving || startedRequests != countAtStart) return (null, 0);

        var me = Client.Models.Me;
        int arrivedGifts = CountArrivedGifts(me);
        if (arrivedGifts > 0) PayForGifts(arrivedGifts);
        Unanswered = null;
        paidPoints = me.HelpPoints;  // the next gifts are counted from here
        return (null, arrivedGifts);
    }

    /// <summary>
    /// How many of the unanswered gifts have arrived. The server gives the player a help point for each one, so these are the points for
    /// which the player hasn't got any coins yet.
    /// </summary>
    static int CountArrivedGifts(User me)
    {
        var unanswered = Unanswered;
        if (unanswered == null || unanswered.Player != me.ID) return 0;
        int unpaidPoints = me.HelpPoints - unanswered.PaidPoints;
        return Math.Clamp(unpaidPoints, 0, unanswered.Gifts);
    }
}
