namespace Wemble.Map;

/// <summary>Lists the elements that have replaced event items and characters of the old map.</summary>
public sealed class OldEventsMapItemsRepository
{
    public List<OldMapItemsClaimInfo> oldClaimableMapItemsList = [];
}

/// <param name="key">The key of the old item, or the name of the old character.</param>
public sealed record OldMapItemsClaimInfo(string entityConfig, string key, bool wasCharacterTypeInOldMeta = false);

/// <summary>Lists the decorations that were variants of one element and belong to another element now.</summary>
public sealed class DecorationMapItemConversionRepository
{
    public List<VariationConversionData> VariationConversionDataList = [];
}

/// <param name="strongDecorationVariationEntityPair">What the new decoration lies on, such as the rug under new cushions.</param>
/// <param name="setOldEntityClaimStateTo">Whether the old element stays visible.</param>
public sealed record VariationConversionData(
    VariationEntityPair oldDecorationVariationEntityPair,
    VariationEntityPair newDecorationVariationEntityPair,
    VariationEntityPair strongDecorationVariationEntityPair,
    bool setOldEntityClaimStateTo = true);

public sealed record VariationEntityPair(string mapElementConfig, int variationElementConfig);
