using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Carries what a player had on the old map over to the elements. Old looks count from 0, variants from 1.</summary>
static class Conversions
{
    const string Folder = "OldMetaLegacyConfigs";
    const int OldLooks = 4;

    static MapServices Map => MapServices.Current;
    static ClaimRepository Claims => Map.Config<ClaimRepository>();

    public static MapJob OldVariations => ForOldPlayers("MapOldMetaDatabaseVariationConversion", () =>
    {
        var variations = Map.Config<VariationRepository>();
        foreach (string element in Map.Config<MapElementRepository>().collection.Where(Map.Config<SelectionRepository>().Contains))
        {
            if (!MapItemPrefs.Has(element) || MapItemPrefs.IndexOf(element) < 0 || !variations.Contains(element)) continue;
            if (variations.GetConfigFromFeatureRepository(element).variationElements.Count == OldLooks)
                Map.Variation.SetVariation(element, MapItemPrefs.IndexOf(element) + 1);
        }
    });

    public static MapJob OldEventItems => ForOldPlayers("ClaimOldEventsMapItems", () =>
    {
        foreach (var (element, key, wasCharacter) in Table<OldEventsMapItemsRepository>("OldMapItemsClaimInfo").oldClaimableMapItemsList)
        {
            if (!Claims.Contains(element)) continue;
            List<int> variants = [.. Claims.GetConfigFromFeatureRepository(element).claimableVariations.Select(variant => variant.index)];
            if (wasCharacter) TakeCharacter(element, new(key), variants[0]);
            else TakeItem(element, key, variants);
        }
    });

    public static MapJob Decorations => Repairs.Once("DecorationMapItemConverter", "is_decoration_conversion_done_key",  // SAVE:
        () => Table<DecorationMapItemConversionRepository>("DecorationMapItemConversion").VariationConversionDataList.ForEach(TakeDecoration));

    static MapJob ForOldPlayers(string name, Action work) => new(name, () =>
    {
        if (!ScenarioPrefs.MetaV2NormalUser) work();
    });

    static T Table<T>(string name) where T : class =>
        LocalizationUtil.LoadSingleConfig<T>(Folder, name) ?? throw new FileNotFoundException($"{Folder} has no {name}.");

    static void TakeItem(string element, string key, List<int> variants)
    {
        int shown = MapItemPrefs.IndexOf(key);
        foreach (int variant in variants)
            if (shown >= 1 || EventMapItemPrefs.IsStateClaimed(key, variant - 1)) Map.Claim.SetClaim(element, variant, true);
        if (shown < 1 || !variants.Contains(shown + 1)) return;
        Map.Visibility.SetVisibleState(element, true);
        Map.Variation.SetVariation(element, shown + 1);
    }

    static void TakeCharacter(string element, CharacterPrefs old, int variant)
    {
        if (!old.IsActive) return;
        Map.Visibility.SetVisibleState(element, true);
        Map.Animation.SetAnimation(element, old.Animation);
        if (old.HasPosition) Map.Movement.StartMove(element, old.Position, old.Position, IMovementService.AtOnce);
        Map.Rotation.StartRotate(element, old.Rotation, old.Rotation, IMovementService.AtOnce);
        Map.Variation.SetVariation(element, variant);
        Map.Claim.SetClaim(element, variant, true);
    }

    static void TakeDecoration(VariationConversionData row)
    {
        var (old, fresh, strong, staysVisible) = row;
        // Without a row everything counts as claimed, for every new player too.
        if (!Claims.Contains(old.mapElementConfig) || !Map.Claim.IsClaimed(old.mapElementConfig, old.variationElementConfig)) return;
        Map.Visibility.SetVisibleState(old.mapElementConfig, staysVisible);
        bool isShown = Map.Variation.GetCurrentVariationIndex(old.mapElementConfig) == old.variationElementConfig;
        foreach (var (element, variant) in (VariationEntityPair[])[strong, fresh])
        {
            Map.Claim.SetClaim(element, variant, true);
            if (isShown) Map.Variation.SetVariation(element, variant);
            Map.Visibility.SetVisibleState(element, true);  // as the next start would
            Map.Database.SaveNow(element);
        }
        Map.Database.SaveNow(old.mapElementConfig);
    }
}
