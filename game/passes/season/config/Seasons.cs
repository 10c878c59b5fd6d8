using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>The four seasons that the game knows, with the guests for the garden and the portraits that players keep from them.</summary>
public sealed class Seasons
{
    public List<Season> All = [];

    /// <summary>What players get in place of a guest, or of a portrait, if they already own all of them.</summary>
    public List<RewardItem> GuestWorth = [], PortraitWorth = [];

    /// <summary>
    /// Texts about new guests, for the dialog that sells the golden ticket. The index is the number of guests. The last text is for larger
    /// numbers too.
    /// </summary>
    public List<string> TicketWords = [];

    public static Seasons Current => Run.Current.Get<Assets>().Load<Seasons>("data/SeasonPass/Seasons")!;

    /// <returns>Null if no season of the game has this guest, only one from the server.</returns>
    public SeasonGuest? GuestOf(string scene) => All.SelectMany(season => season.guests).FirstOrDefault(guest => guest.scene == scene);
}

/// <param name="look">The path of the season's pictures, a <see cref="SaesonPassSpriteContainer"/>.</param>
/// <param name="scene">The path of the scene that begins the season.</param>
/// <param name="portraitKey">The stored value that says whether the player owns the season's portrait.</param>
/// <param name="guests">The guests that the golden track brings into the garden.</param>
public sealed record Season(string name, string look, string scene, string portraitKey, List<SeasonGuest> guests);

/// <param name="scene">The path of the scene that puts the guest into the garden.</param>
/// <param name="preview">The path of the scene that shows the guest in the garden before the player has won it.</param>
/// <param name="isCat">
/// Whether the guest is presented as an animated figure. The figure's name is that of the picture without "-still".
/// </param>
public sealed record SeasonGuest(string scene, string preview, string title, string picture, bool isCat = false);
