using System.Text.Json.Serialization;

namespace Wemble.Passes;

public enum ProgressiveOfferCardType { Normal = 0, Gift = 10, Special = 20 }

/// <summary>One card of the progressive offer, as it looks.</summary>
/// <param name="CardSprite">The card's background.</param>
/// <param name="MainSprite">The picture on the card. For a special card, the name of an animated figure.</param>
public sealed record ProgressiveOfferCardAssetModel(string Key, ProgressiveOfferCardType Type, string CardSprite, string MainSprite = "")
{
    /// <summary>Whether the card shows the prize for the garden, which isn't sold.</summary>
    [JsonIgnore] public bool IsSpecial => Type == ProgressiveOfferCardType.Special;
}

/// <summary>
/// The looks of the progressive offer: the cards in the order in which the player takes them, the names of pictures and terms, and the ids
/// of the scenes. They are downloaded.
/// </summary>
public sealed class ProgressiveOfferAssetModel
{
    public List<ProgressiveOfferCardAssetModel> CardModels = [];
    public string IconSprite = "map-offer-peacock", RibbonSprite = "", RibbonBackSprite = "";
    public string RibbonText = "", InfoText = "", SoonText = "";

    /// <summary>PreviewTask and StartTask show the prize without giving it. EndTask puts it into the garden.</summary>
    public int PreviewTask, StartTask, EndTask;
}
