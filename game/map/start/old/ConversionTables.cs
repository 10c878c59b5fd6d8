namespace Wemble.Map;

/// <summary>The elements that took over from event items and characters of the old map.</summary>
public sealed class OldEventsMapItemsRepository
{
    public List<OldMapItemsClaimInfo> oldClaimableMapItemsList = [];
}

/// <param name="key">The old item's key, or the character's name.</param>
public sealed record OldMapItemsClaimInfo(string entityConfig, string key, bool wasCharacterTypeInOldMeta = false);

/// <summary>Decorations that have moved to other elements.</summary>
public sealed class DecorationMapItemConversionRepository
{
    public List<VariationConversionData> VariationConversionDataList = [];
}

/// <param name="setOldEntityClaimStateTo">Whether the old element still shows afterwards.</param>
public sealed record VariationConversionData(VariationEntityPair oldDecorationVariationEntityPair, VariationEntityPair newDecorationVariationEntityPair,
    VariationEntityPair strongDecorationVariationEntityPair, bool setOldEntityClaimStateTo = true);

public sealed record VariationEntityPair(string mapElementConfig, int variationElementConfig);
