namespace Wemble.Map;

/// <summary>
/// Lists which elements have replaced which items and characters of the old map. The game doesn't use this list. It is a reference for
/// developers who convert further items.
/// </summary>
public sealed class ConversionRepository
{
    public List<Version1MapToVersion2> conversions = [];
    public List<Version1CharacterToVersion2> characterConversions = [];
}

/// <param name="mapItemConfig">The key of the old item.</param>
public sealed record Version1MapToVersion2(string mapItemConfig, MapItemKind kind, List<Mapping> mappings);

public sealed record Version1CharacterToVersion2(CharactersEnum charactersEnum, List<Mapping> mappings);

/// <param name="indexes">The states of the old item that this element shows now.</param>
public sealed record Mapping(MappingKind type, string entityConfig, List<int> indexes)
{
    public static MappingKind KindFor(MapItemKind item) => item switch
    {
        MapItemKind.Animation3D or MapItemKind.Skeleton or MapItemKind.SkeletonCustom => MappingKind.EntityWithAnimationMapping,
        MapItemKind.State => MappingKind.EntityWithAdditiveVariationsMapping,
        MapItemKind.Material => MappingKind.EntityWithMaterialVariationsMapping,
        MapItemKind.Removable => MappingKind.EntityWithMultipleItemsInOneVariationMaterial,
        MapItemKind.Group => MappingKind.AnimationBehaviorOfEntityMapping,
        _ => MappingKind.EntityWithStraightforwardMapping,
    };
}

public enum MappingKind
{
    EntityWithStraightforwardMapping, EntityWithAnimationMapping, EntityWithAdditiveVariationsMapping, EntityWithMaterialVariationsMapping,
    EntityWithMultipleItemsInOneVariationMaterial, AnimationBehaviorOfEntityMapping, EntityOfCharactersMapping,
}
