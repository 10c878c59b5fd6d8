namespace Wemble.Level;

/// <summary>
/// Players who have lost several times in a row get more moves when they continue. These settings say how many. Read from
/// content/data/InordinateExtraMoveConfig.json, unless the server sends its own.
/// </summary>
public sealed class InordinateExtraMoveConfig : NormalAbTestable<InordinateExtraMoveConfig>
{
    public bool isActive;

    /// <summary>How many losses in a row are needed before further losses add moves.</summary>
    public int minimumAttemptsRequireToOffer;

    /// <summary>How many moves each further loss in a row adds.</summary>
    public int moveAddedPerMoreAttempts;

    public override string GetKey() => "inordinate_extra_move_config";

    public static InordinateExtraMoveConfig Current =>
        Run.Current.Get<Assets>().Load<InordinateExtraMoveConfig>("data/InordinateExtraMoveConfig")!.TryToGetConfigFromAbTestRepo();
}
