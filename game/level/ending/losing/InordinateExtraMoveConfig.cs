namespace Wemble.Level;

/// <summary>More moves for who has lost several levels in a row: content/data/InordinateExtraMoveConfig.json, or the server's.</summary>
public sealed class InordinateExtraMoveConfig : NormalAbTestable<InordinateExtraMoveConfig>
{
    public bool isActive;

    /// <summary>The offer begins with this loss in a row.</summary>
    public int minimumAttemptsRequireToOffer;

    /// <summary>For each further one.</summary>
    public int moveAddedPerMoreAttempts;

    public override string GetKey() => "inordinate_extra_move_config";

    public static InordinateExtraMoveConfig Current =>
        Run.Current.Get<Assets>().Load<InordinateExtraMoveConfig>("data/InordinateExtraMoveConfig")!.TryToGetConfigFromAbTestRepo();
}
