namespace Wemble.Map;

/// <summary>For whoever moves an older item or character over to the elements: what became of which. No build of the map reads it.</summary>
public sealed class ConversionRepository
{
    public List<Version1MapToVersion2> conversions = [];
    public List<Version1CharacterToVersion2> characterConversions = [];
}

/// <param name="mapItemConfig">The old item's key.</param>
public sealed record Version1MapToVersion2(string mapItemConfig, MapItemKind kind, List<Mapping> mappings);

public sealed record Version1CharacterToVersion2(CharactersEnum charactersEnum, List<Mapping> mappings);

/// <param name="indexes">The old states that this element shows.</param>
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
