namespace Wemble.Foundation;

/// <summary>The keys of all configurations that the server may replace as a whole: content/data/AbTest/AbTestRepo.json.</summary>
public sealed class AbTestableRepository
{
    public string[] abTestableConfigs = [];

    public static AbTestableRepository Current => Run.Current.Get<Assets>().Load<AbTestableRepository>("data/AbTest/AbTestRepo")!;
}
