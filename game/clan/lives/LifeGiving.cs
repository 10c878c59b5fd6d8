namespace Wemble.Clan;

/// <summary>
/// Gives hearts to teammates, and pays the player the coins for them, exactly once. The server counts each given heart as a help point. A
/// gift is saved before the request is sent. If the reply is lost, the help points tell later whether the gift has arrived.
/// </summary>
sealed class LifeGiving
{
    const string UnansweredKey = "Clan_Unanswered_Gifts";

    /// <summary>
    /// The gifts that the server hasn't answered yet, or whose answer was lost. SAVE: don't rename the members.
    /// </summary>
    /// <param name="PaidPoints">For how many help points the player has got coins.</param>
    sealed record SavedGifts(string Player, int PaidPoints, int Gifts);

    int runningRequests;

    /// <summary>How many gifts were sent in this run. If it changes during another request, a gift was sent meanwhile.</summary>
    int totalRequests;

    /// <summary>For how many help points the player has got coins.</summary>
    int paidPoints;

    /// <summary>The teammates to whom the player gave a heart without getting the server's reply.</summary>
    HashSet<string> receiversOfUnansweredGifts = [];

    static ClanController Client => ClanController.Current;

    static SavedGifts? UnansweredGifts
    {
        get => ClanPrefs.GetObject<SavedGifts>(UnansweredKey);
        set => ClanPrefs.SetObject(UnansweredKey, value is { Gifts: > 0 } ? value : null);
    }

    /// <summary>Gives a heart to a teammate and pays the player for it, or returns why this has failed.</summary>
    public async Task<ClanFailureResponse?> Give(string requester)
    {
        ChangeUnansweredGifts(+1);  // saved, so that the player is paid later if the server's reply gets lost
        var failure = await SaveAndSendGift(requester);
        if (failure == null)
        {
            PayForGifts(1);
            ChangeUnansweredGifts(-1);
            return null;
        }

        if (failure.IsRefusal) ChangeUnansweredGifts(-1);
        else receiversOfUnansweredGifts.Add(requester);  // perhaps the heart has arrived, and only the reply was lost

        // Ask the server which unanswered gifts have arrived, and pay for them. If the reply to an earlier gift was lost and the player
        // tapped again, the server refuses the second gift. That is no failure, because the teammate has got the first one.
        bool hasTeammateGotHeart = await PayForUnansweredGifts(requester);
        return hasTeammateGotHeart ? null : failure;
    }

    /// <summary>
    /// If the server hasn't answered some gifts, asks the server whether they have arrived. The player is paid for those that have.
    /// </summary>
    /// <returns>Whether this teammate has surely got a heart from an unanswered gift.</returns>
    async Task<bool> PayForUnansweredGifts(string teammate)
    {
        if (UnansweredGifts == null) return false;
        var receivers = receiversOfUnansweredGifts;
        var (_, paidGifts) = await PayForArrivedGifts();
        bool haveAllArrived = paidGifts >= receivers.Count;  // if only some have arrived, the game doesn't know whose
        return haveAllArrived && receivers.Contains(teammate);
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

    void ChangeUnansweredGifts(int change) =>
        UnansweredGifts = new(Client.Models.Me.ID, paidPoints, (UnansweredGifts?.Gifts ?? 0) + change);

    void PayForGifts(int gifts)
    {
        paidPoints += gifts;
        MainContainer.OwedRewards.Owe(source: null, new Inventory.RewardItem(RewardType.Coin, gifts * ClanConfig.Hearts.CoinRewardOfHelp))
            .CreditAll();
    }

    public async Task<ClanFailureResponse?> RefreshMe() => (await PayForArrivedGifts()).Failure;

    /// <summary>Asks the server how many of the unanswered gifts to teammates have arrived, and pays the player for them.</summary>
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
        UnansweredGifts = null;  // gifts that haven't arrived by now are lost
        receiversOfUnansweredGifts = [];
        paidPoints = me.HelpPoints;  // the server adds a point for each gift, so the next gifts are counted from here
        return (null, arrivedGifts);
    }

    /// <summary>
    /// How many of the unanswered gifts have arrived. The server gives the player a help point for each one, so these are the points for
    /// which the player hasn't got any coins yet.
    /// </summary>
    static int CountArrivedGifts(User me)
    {
        var savedGifts = UnansweredGifts;
        if (savedGifts == null || savedGifts.Player != me.ID) return 0;
        int unpaidPoints = me.HelpPoints - savedGifts.PaidPoints;
        return Math.Clamp(unpaidPoints, 0, savedGifts.Gifts);
    }
}
