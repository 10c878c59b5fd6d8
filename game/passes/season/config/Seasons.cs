using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>What the four seasons give for good, and the goods in place of what the player has already.</summary>
public sealed class Seasons
{
    public List<Season> All = [];
    public List<RewardItem> GuestWorth = [], PortraitWorth = [];

    /// <summary>Terms for as many new guests.</summary>
    public List<string> TicketWords = [];

    public static Seasons Current => Run.Current.Get<Assets>().Load<Seasons>("data/SeasonPass/Seasons")!;

    /// <summary>Null for one that only a server knows.</summary>
    public SeasonGuest? GuestOf(string scene) => All.SelectMany(season => season.guests).FirstOrDefault(guest => guest.scene == scene);
}

/// <param name="portraitKey">Under it the player owns the portrait.</param>
/// <param name="guests">For the garden.</param>
public sealed record Season(string name, string look, string scene, string portraitKey, List<SeasonGuest> guests);

/// <param name="scene">That puts it into the garden.</param>
/// <param name="isCat">It is presented alive, and its puppet is called as its picture.</param>
public sealed record SeasonGuest(string scene, string preview, string title, string picture, bool isCat = false);
