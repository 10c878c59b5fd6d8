namespace Wemble.Clan;

/// <summary>
/// Gives a life and pays its coins, once. A gift is noted before it is sent; if no answer comes, the help points that the server
/// names next tell whether it has arrived.
/// </summary>
sealed class LifeGiving
{
    const string Key = "Clan_Unanswered_Gifts";

    /// <summary>SAVE: the members' names.</summary>
    /// <param name="PaidPoints">The help points that have brought their coins.</param>
    sealed record Unanswered(string Player, int PaidPoints, int Gifts);

    int underWay, begun, paidPoints;

    static ClanController Client => ClanController.Current;
    static Unanswered? Note { get => ClanPrefs.Note<Unanswered>(Key); set => ClanPrefs.SetNote(Key, value is { Gifts: > 0 } ? value : null); }

    public async Task<ClanFailureResponse?> Give(string requester)
    {
        (underWay, begun) = (underWay + 1, begun + 1);
        ChangeNote(gifts: +1);
        var failure = !await Run.Current.Get<Prefs>().TryFlush() ? ClanFailureResponse.Unsaved : await Client.Donations.Donate(requester);
        underWay--;
        if (failure == null) Pay(1);
        if (failure is null or { IsRefusal: true }) ChangeNote(gifts: -1);
        return failure == null || await HasArrivedUnanswered() ? null : failure;
    }

    async Task<bool> HasArrivedUnanswered() => Note != null && (await SettleByHelpPoints()).Paid > 0;

    void ChangeNote(int gifts) => Note = new(Client.Models.Me.ID, paidPoints, (Note?.Gifts ?? 0) + gifts);

    void Pay(int gifts)
    {
        paidPoints += gifts;
        MainContainer.OwedRewards.Owe(source: null, new Inventory.RewardItem(RewardType.Coin, gifts * ClanConfig.Hearts.CoinRewardOfHelp)).CreditAll();
    }

    public async Task<ClanFailureResponse?> RefreshMe() => (await SettleByHelpPoints()).Failure;

    /// <summary>Points that were named while a gift was under way say nothing.</summary>
    async Task<(ClanFailureResponse? Failure, int Paid)> SettleByHelpPoints()
    {
        int? before = underWay == 0 ? begun : null;
        var failure = await Client.Users.RefreshMe();
        if (failure != null || before != begun) return (failure, 0);
        var me = Client.Models.Me;
        int arrived = Note is { } note && note.Player == me.ID ? Math.Clamp(me.HelpPoints - note.PaidPoints, 0, note.Gifts) : 0;
        if (arrived > 0) Pay(arrived);
        (Note, paidPoints) = (null, me.HelpPoints);
        return (null, arrived);
    }
}
