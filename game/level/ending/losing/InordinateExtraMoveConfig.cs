namespace Wemble.Level;

/// <summary>
/// When players who have lost several levels in a row get more moves for a continue. Read from content/data/InordinateExtraMoveConfig.json,
/// unless the server sends its own.
/// </summary>
public sealed class InordinateExtraMoveConfig : NormalAbTestable<InordinateExtraMoveConfig>
{
    public bool isActive;

    /// <summary>From this loss in a row on, the offer applies.</summary>
    public int minimumAttemptsRequireToOffer;

    /// <summary>How many moves are added for each loss after that one.</summary>
    public int moveAddedPerMoreAttempts;

    public override string GetKey() => "inordinate_extra_move_config";

    public static InordinateExtraMoveConfig Current =>
        Run.Current.Get<Assets>().Load<InordinateExtraMoveConfig>("data/InordinateExtraMoveConfig")!.TryToGetConfigFromAbTestRepo();
}
