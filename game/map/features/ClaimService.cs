namespace Wemble.Map;

/// <param name="claimableVariations">The variants that the player owns only once they are claimed.</param>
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

/// <summary>Which variants the player owns.</summary>
public interface IClaimService : IFundamentalService
{
    /// <summary>Shows nothing and stores nothing.</summary>
    void SetClaim(string element, int index, bool claimState);

    /// <summary>True too for all that needs no claim: an element without a row, a variant that its row doesn't name.</summary>
    bool IsClaimed(string element, int index);
}

public sealed class ClaimService(MapWorld world) : MapFeatureService<ClaimRepository>(world), IClaimService
{
    protected override void Attach() => World.Attach<ClaimComponent>(Repository);

    public void SetClaim(string element, int index, bool claimState)
    {
        if (World.Find<ClaimComponent>(World[element])?.claimedVariationIndexes is not { } claimed) return;
        if (World.Config<VariationRepository>().GetConfigFromFeatureRepository(element).Find(index) == null)
            throw new ArgumentException($"'{element}' has no variant {index} to claim.");
        if (!claimState) claimed.Remove(index);
        else if (!claimed.Contains(index)) claimed.Add(index);
    }

    public bool IsClaimed(string element, int index) =>
        !Repository.Contains(element)
        || !Repository.GetConfigFromFeatureRepository(element).claimableVariations.Exists(variant => variant.index == index)
        || World.Get<ClaimComponent>(element).claimedVariationIndexes.Contains(index);
}
