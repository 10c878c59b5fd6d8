using Wemble.Ui;

namespace Wemble.Map;

/// <summary>
/// Jobs that convert the player's older items, characters and decorations. On the old map, an item had states, numbered from 0. Now it is
/// an element with variants, numbered from 1. So state 0 is variant 1.
/// </summary>
static class Conversions
{
    const string Folder = "OldMetaLegacyConfigs";

    /// <summary>An old item had four states. Its state is converted only if the element has as many variants.</summary>
    const int OldStateCount = 4;

    static MapServices Map => MapServices.Current;
    static ClaimRepository Claims => Map.Config<ClaimRepository>();

    /// <summary>Shows the items in the states that the player had chosen. An item that can't be converted is passed over.</summary>
    public static MapJob OldVariations => IfMapIsOld("MapOldMetaDatabaseVariationConversion", () =>
    {
        foreach (string element in Map.Config<MapElementRepository>().collection.Where(Map.Config<SelectionRepository>().Contains))
        {
            try { ConvertVariation(element); }
            catch (Exception e) { Run.Current.Report(e, $"the look of {element} in an old save"); }
        }
    });

    /// <summary>Gives the player the items and characters that they had won in events.</summary>
    public static MapJob OldEventItems => IfMapIsOld("ClaimOldEventsMapItems", () =>
    {
        var rows = LoadTable<OldEventsMapItemsRepository>("OldMapItemsClaimInfo").oldClaimableMapItemsList;
        foreach (var (element, oldName, wasCharacter) in rows)
        {
            if (!Claims.Contains(element)) continue;
            List<int> variants = [.. Claims.GetConfigFromFeatureRepository(element).claimableVariations.Select(variant => variant.index)];
            if (wasCharacter) ConvertCharacter(element, new(oldName), variants[0]);
            else ConvertItem(element, oldName, variants);
        }
    });

    /// <summary>Gives players who have won a decoration the one that has replaced it. SAVE: the key must not change.</summary>
    public static MapJob Decorations => Repairs.Once("DecorationMapItemConverter", "is_decoration_conversion_done_key", () =>
    {
        var table = LoadTable<DecorationMapItemConversionRepository>("DecorationMapItemConversion");
        table.VariationConversionDataList.ForEach(ConvertDecoration);
    });

    /// <summary>Creates a job that does nothing if the player's map is already saved in the current format.</summary>
    static MapJob IfMapIsOld(string name, Action action) => new(name, () =>
    {
        if (!ScenarioPrefs.MetaV2NormalUser) action();
    });

    static T LoadTable<T>(string name) where T : class =>
        LocalizationUtil.LoadSingleConfig<T>(Folder, name) ?? throw new FileNotFoundException($"{Folder} has no {name}.");

    static int VariantOf(int oldState) => oldState + 1;
    static int OldStateOf(int variant) => variant - 1;

    static void ConvertVariation(string element)
    {
        int variantCount = Map.Config<VariationRepository>().GetConfigFromFeatureRepository(element).variationElements.Count;
        int oldState = MapItemPrefs.StateOf(element);
        bool hasOldState = MapItemPrefs.Has(element) && oldState >= 0;
        if (hasOldState && variantCount == OldStateCount) Map.Variation.SetVariation(element, VariantOf(oldState));
    }

    /// <summary>
    /// Gives the player the variants of the item that they had won on the old map. If they had chosen a variant there, the map shows it,
    /// and they get all other variants for free.
    /// </summary>
    static void ConvertItem(string element, string oldName, List<int> claimableVariants)
    {
        int oldState = MapItemPrefs.StateOf(oldName);
        bool hasChosen = oldState > 0;  // state 0 is the item without decoration

        foreach (int variant in claimableVariants)
        {
            bool isWon = EventMapItemPrefs.IsStateClaimed(oldName, OldStateOf(variant));
            if (isWon || hasChosen) Map.Claim.SetClaim(element, variant, isClaimed: true);
        }

        int chosenVariant = VariantOf(oldState);
        if (!hasChosen || !claimableVariants.Contains(chosenVariant)) return;
        Map.Visibility.SetVisibleState(element, true);
        Map.Variation.SetVariation(element, chosenVariant);
    }

    static void ConvertCharacter(string element, CharacterPrefs oldCharacter, int variant)
    {
        if (!oldCharacter.IsActive) return;
        Map.Visibility.SetVisibleState(element, true);
        Map.Animation.SetAnimation(element, oldCharacter.Animation);

        // These moves end where they begin, so they only put the character there.
        if (oldCharacter.HasPosition)
            Map.Movement.StartMove(element, oldCharacter.Position, oldCharacter.Position, IMovementService.AtOnce);
        Map.Rotation.StartRotate(element, oldCharacter.Rotation, oldCharacter.Rotation, IMovementService.AtOnce);
        Map.Variation.SetVariation(element, variant);
        Map.Claim.SetClaim(element, variant, isClaimed: true);
    }

    /// <summary>
    /// If the player has won the old decoration, they get the new one and what it lies on. For example, new cushions come with a rug.
    /// </summary>
    static void ConvertDecoration(VariationConversionData row)
    {
        var (oldDecoration, newDecoration, baseDecoration, isOldOneStillVisible) = row;
        var (oldElement, oldVariant) = oldDecoration;
        if (!IsWon(oldElement, oldVariant)) return;

        Map.Visibility.SetVisibleState(oldElement, isOldOneStillVisible);
        bool wasChosen = Map.Variation.GetCurrentVariationIndex(oldElement) == oldVariant;
        VariationEntityPair[] wonDecorations = [baseDecoration, newDecoration];
        foreach (var (element, variant) in wonDecorations)
        {
            Map.Claim.SetClaim(element, variant, isClaimed: true);
            if (wasChosen) Map.Variation.SetVariation(element, variant);
            Map.Visibility.SetVisibleState(element, true);  // the player has won the element, so the map shows it
            Map.Database.SaveNow(element);
        }
        Map.Database.SaveNow(oldElement);
    }

    /// <summary>Elements without a row in the claim table can't be won, although IsClaimed() is true for them.</summary>
    static bool IsWon(string element, int variant) => Claims.Contains(element) && Map.Claim.IsClaimed(element, variant);
}
