namespace Wemble.Foundation;

/// <summary>What differs from build to build: the store it is made for, its version. content/data/BuildSettings holds one file for each.</summary>
public sealed class BuildInfo
{
    const string Folder = "data/BuildSettings/", DefaultName = "BuildInfo";

    public string packagename = "com.tavrin.plindo";

    /// <summary>Rises with every release: the server asks players of older ones to update.</summary>
    public int versionCode;
    public string versionName = "";
    public MarketType marketType;
    public BuildType buildType;
    public bool logEnabled;

    /// <summary>Where newer versions are.</summary>
    public string storeAddress = "";

    public static BuildInfo GetDefault() => Run.Current.Get<Choice>().Info;

    /// <summary>Another setting than the usual one, by the name of its file.</summary>
    /// <returns>False when there is no such file.</returns>
    public static bool Choose(string name)
    {
        if (Run.Current.Get<Assets>().Load<BuildInfo>(Folder + name) is not { } info) return false;
        Run.Current.Get<Choice>().Info = info;
        return true;
    }

    /// <summary>Version, store and group of players at one glance, for whoever helps.</summary>
    public string VersionLine() => $"v{versionName}s{(int)marketType}c{ABTestRepository.GetCohort()?.ToLowerInvariant()}";

    /// <summary>The store's name, as the server knows it.</summary>
    public string GetMarketType() => marketType switch
    {
        MarketType.Google => "GooglePlay",
        MarketType.Zarin => "ZarrinPal",
        MarketType.Hilla => "None",
        _ => $"{marketType}",
    };

    /// <summary>The store's name, as reports know it.</summary>
    public static string GetMarketDimentionByType(int type) => (MarketType)type switch
    {
        MarketType.CafeBazaar => "Bazar",
        MarketType.Google => "Google",
        MarketType.Myket => "Myket",
        MarketType.Zarin => "ZarrinPal",
        _ => "None",
    };

    sealed class Choice(Run run)
    {
        public BuildInfo Info { get; set; } = run.Get<Assets>().Load<BuildInfo>(Folder + DefaultName)!;
    }
}
