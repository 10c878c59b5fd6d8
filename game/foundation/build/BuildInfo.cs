namespace Wemble.Foundation;

/// <summary>
/// The settings in which the builds of the game differ, such as their store and version. Each build has a file in
/// content/data/BuildSettings.
/// </summary>
public sealed class BuildInfo
{
    const string Folder = "data/BuildSettings/", DefaultName = "BuildInfo";

    public string packagename = "com.tavrin.plindo";

    /// <summary>Goes up with every release. The server compares it to ask players of older releases to update.</summary>
    public int versionCode;
    public string versionName = "";
    public MarketType marketType;
    public BuildType buildType;
    public bool logEnabled;

    /// <summary>The web page where players get newer versions.</summary>
    public string storeAddress = "";

    /// <summary>The settings of this run.</summary>
    public static BuildInfo GetDefault() => Run.Current.Get<Selection>().Info;

    /// <summary>Uses another settings file in this run.</summary>
    /// <param name="name">The name of the file, without its folder and extension.</param>
    /// <returns>False if there is no such file.</returns>
    public static bool Choose(string name)
    {
        if (Run.Current.Get<Assets>().Load<BuildInfo>(Folder + name) is not { } info) return false;
        Run.Current.Get<Selection>().Info = info;
        return true;
    }

    /// <summary>The version, the store's number and the player's cohort in one short text, which players can send to the support.</summary>
    public string VersionLine() => $"v{versionName}s{(int)marketType}c{ABTestRepository.GetCohort()?.ToLowerInvariant()}";

    /// <summary>The store's name in requests to the server.</summary>
    public string GetMarketType() => marketType switch
    {
        MarketType.Google => "GooglePlay",
        MarketType.Zarin => "ZarrinPal",
        MarketType.Hilla => "None",
        _ => $"{marketType}",
    };

    /// <summary>The store's name in reports.</summary>
    public static string GetMarketDimentionByType(int type) => (MarketType)type switch
    {
        MarketType.CafeBazaar => "Bazar",
        MarketType.Google => "Google",
        MarketType.Myket => "Myket",
        MarketType.Zarin => "ZarrinPal",
        _ => "None",
    };

    sealed class Selection(Run run)
    {
        public BuildInfo Info { get; set; } = run.Get<Assets>().Load<BuildInfo>(Folder + DefaultName)!;
    }
}
