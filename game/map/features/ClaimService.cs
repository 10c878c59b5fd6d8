namespace Wemble.Map;

/// <summary>Keeps which variants of an element the player has won, that is, claimed.</summary>
public interface IClaimService : IFundamentalService
{
    /// <summary>Only changes the claim. The caller must also show the element and save it.</summary>
    /// <param name="index">The number of the variant.</param>
    void SetClaim(string element, int index, bool isClaimed);

    /// <returns>Also true if no claim is needed, because the element or this variant isn't in the table.</returns>
    bool IsClaimed(string element, int index);
}

/// <param name="claimableVariations">The variants that the player must win first. All other variants belong to the player from the
/// start.</param>
public sealed record ClaimConfig(string mapElementConfig, List<VariationElementConfig> claimableVariations);

public sealed class ClaimRepository : MapFeatureRepository<ClaimConfig>
{
    public List<ClaimConfig> claimConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, ClaimConfig)> Rows() => claimConfigs.Select(row => (row.mapElementConfig, row));
}

public sealed class ClaimComponent : MapComponent, IDatabaseComponent
{
    public List<int> claimedVariationIndexes = [];
}

public sealed class ClaimService(MapWorld world) : MapFeatureService<ClaimRepository>(world), IClaimService
{
    protected override void AddComponents() => World.AddToListed<ClaimComponent>(Repository);

    /// <summary>Remembers whether the player has won a variant of the element.</summary>
    public void SetClaim(string element, int index, bool isClaimed)
    {
        var claimed = World.Find<ClaimComponent>(World[element])?.claimedVariationIndexes;
        if (claimed == null) return;  // the element has no variants that the player must win
        var variants = World.Config<VariationRepository>().GetConfigFromFeatureRepository(element);
        if (variants.Find(index) == null) throw new ArgumentException($"'{element}' has no variant {index} to claim.");
        if (!isClaimed) claimed.Remove(index);
        else if (!claimed.Contains(index)) claimed.Add(index);
    }

    public bool IsClaimed(string element, int index)
    {
        if (!Repository.Contains(element)) return true;
        bool needsClaim = Repository.GetConfigFromFeatureRepository(element).claimableVariations.Exists(variant => variant.index == index);
        if (!needsClaim) return true;
        return World.Get<ClaimComponent>(element).claimedVariationIndexes.Contains(index);
    }
}
