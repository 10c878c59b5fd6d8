using Wemble.Inventory;

namespace Wemble.Passes;

/// <summary>
/// The four seasons that the game knows, with the gifts that players keep from them. Also the goods that a player gets instead of a gift
/// that they own already.
/// </summary>
public sealed class Seasons
{
    public List<Season> All = [];

    /// <summary>The goods in place of a guest for the garden, and in place of a portrait.</summary>
    public List<RewardItem> GuestWorth = [], PortraitWorth = [];

    /// <summary>
    /// What the dialog that sells the golden ticket says about new guests. The index is their number. The last text is for larger numbers
    /// too.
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
/// <param name="isCat">Whether the guest is presented as an animated figure. The figure has the name of the picture.</param>
public sealed record SeasonGuest(string scene, string preview, string title, string picture, bool isCat = false);
