namespace Wemble.Clan;

/// <summary>
/// Gives hearts to teammates, and pays the player the coins for each of them exactly once. If the server's reply to a gift is lost, the
/// gift stays unpaid until <see cref="PayForArrivedGifts"/> has asked the server, which counts each given heart as a help point.
/// </summary>
sealed class LifeGiving
{
    const string UnpaidKey = "Clan_Unanswered_Gifts";

    /// <summary>How many gifts are unpaid, and what is needed to pay for them later. SAVE: don't rename the members.</summary>
    sealed record SavedGifts(string Player, int PaidPoints, int Gifts);

    int giftsBeingSent;

    /// <summary>How many gifts the game has tried to send in this run.</summary>
    int sendAttempts;

    /// <summary>For how many gifts the player has got coins. The server counts each gift as a help point.</summary>
    int paidGifts;

    /// <summary>The teammates to whom the player gave a heart without getting the server's reply.</summary>
    HashSet<string> possibleReceivers = [];

    static ClanController Client => ClanController.Current;

    static SavedGifts? UnpaidGifts
    {
        get => ClanPrefs.GetObject<SavedGifts>(UnpaidKey);
        set => ClanPrefs.SetObject(UnpaidKey, value is { Gifts: > 0 } ? value : null);
    }

    /// <summary>Gives a heart to a teammate and pays the player for it, or returns why this has failed.</summary>
    public async Task<ClanFailureResponse?> Give(string teammate)
    {
        var failure = await SendGiftAndPay(teammate);
        if (failure == null) return null;

        // If only the server's reply was lost, the teammate has got the heart, and the player is paid now. The same is true if the player
        // tapped again after a lost reply, and the server refused this second gift.
        bool hasTeammateGotHeart = await PayForArrivedGiftsAndCheck(teammate);
        return hasTeammateGotHeart ? null : failure;
    }

    /// <summary>Sends a gift and pays the player for it. If the server's reply is lost, the gift stays unpaid for now.</summary>
    async Task<ClanFailureResponse?> SendGiftAndPay(string teammate)
    {
        ChangeUnpaidGifts(+1);  // if the player quits before the server replies, the game can pay for the gift later
        var failure = await SaveAndSendGift(teammate);
        if (failure == null) PayForGifts(1);

        bool isOutcomeUnknown = failure is { IsOutcomeUnknown: true };
        if (isOutcomeUnknown) possibleReceivers.Add(teammate);
        else ChangeUnpaidGifts(-1);  // the gift is paid now, or has failed
        return failure;
    }

    /// <summary>
    /// Sends a gift. Saves the game first, so that the gift isn't forgotten if the player quits before the server replies.
    /// </summary>
    async Task<ClanFailureResponse?> SaveAndSendGift(string teammate)
    {
        giftsBeingSent++;
        sendAttempts++;
        bool isSaved = await Run.Current.Get<Prefs>().TryFlush();
        var failure = isSaved ? await Client.Donations.Donate(teammate) : ClanFailureResponse.Unsaved;
        giftsBeingSent--;
        return failure;
    }

    /// <summary>If there are unpaid gifts, pays for those that have arrived.</summary>
    /// <returns>Whether this teammate has surely got a heart from one of them.</returns>
    async Task<bool> PayForArrivedGiftsAndCheck(string teammate)
    {
        if (UnpaidGifts == null) return false;
        var receivers = possibleReceivers;  // PayForArrivedGifts replaces this set
        var (_, arrivedGifts) = await PayForArrivedGifts();
        bool haveAllArrived = arrivedGifts >= receivers.Count;  // if only some have arrived, the game doesn't know whose
        return haveAllArrived && receivers.Contains(teammate);
    }

    /// <summary>Fetches the player's own data from the server, and pays for the unpaid gifts that have arrived.</summary>
    public async Task<ClanFailureResponse?> RefreshMe() => (await PayForArrivedGifts()).Failure;

    /// <summary>
    /// The player gets coins for each gift that reaches a teammate. Asks the server how many of the unpaid gifts have arrived, and pays the
    /// player for them.
    /// </summary>
    async Task<(ClanFailureResponse? Failure, int ArrivedGifts)> PayForArrivedGifts()
    {
        bool wasSending = giftsBeingSent > 0;
        int attemptsAtStart = sendAttempts;
        var failure = await Client.Users.RefreshMe();
        if (failure != null) return (failure, 0);

        // If another gift was being sent meanwhile, nobody knows whether the server has already counted it.
        if (wasSending || sendAttempts != attemptsAtStart) return (null, 0);

        var me = Client.Models.Me;
        int arrivedGifts = CountArrivedGifts(me);
        if (arrivedGifts > 0) PayForGifts(arrivedGifts);

        // No gift is being sent now, so the gifts that haven't arrived have failed. The player gets no coins for them.
        UnpaidGifts = null;
        possibleReceivers = [];
        paidGifts = me.HelpPoints;  // the server counts each arrived gift as a help point, and all arrived gifts are paid now
        return (null, arrivedGifts);
    }

    /// <summary>How many of the unpaid gifts have arrived. These are the help points for which the player hasn't got coins.</summary>
    static int CountArrivedGifts(User me)
    {
        var unpaid = UnpaidGifts;
        if (unpaid == null || unpaid.Player != me.ID) return 0;
        int unpaidPoints = me.HelpPoints - unpaid.PaidPoints;
        return Math.Clamp(unpaidPoints, 0, unpaid.Gifts);
    }

    void PayForGifts(int gifts)
    {
        paidGifts += gifts;
        MainContainer.OwedRewards.Owe(source: null, new Inventory.RewardItem(RewardType.Coin, gifts * ClanConfig.Hearts.CoinRewardOfHelp))
            .CreditAll();
    }

    void ChangeUnpaidGifts(int change) =>
        UnpaidGifts = new(Client.Models.Me.ID, paidGifts, (UnpaidGifts?.Gifts ?? 0) + change);
}
