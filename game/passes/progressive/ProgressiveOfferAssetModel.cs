using System.Text.Json.Serialization;

namespace Wemble.Passes;

public enum ProgressiveOfferCardType { Normal = 0, Gift = 10, Special = 20 }

/// <param name="MainSprite">Of a special card: a puppet.</param>
public sealed record ProgressiveOfferCardAssetModel(string Key, ProgressiveOfferCardType Type, string CardSprite, string MainSprite = "")
{
    [JsonIgnore] public bool IsSpecial => Type == ProgressiveOfferCardType.Special;
}

/// <summary>What comes with the offer's pack: the chain of cards in its order, pictures, terms and the ids of its scenes.</summary>
public sealed class ProgressiveOfferAssetModel
{
    public List<ProgressiveOfferCardAssetModel> CardModels = [];
    public string IconSprite = "map-offer-peacock", RibbonSprite = "", RibbonBackSprite = "";
    public string RibbonText = "", InfoText = "", SoonText = "";
    public int PreviewTask, StartTask, EndTask;
}
