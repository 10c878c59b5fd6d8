namespace Wemble.Foundation;

/// <summary>
/// The keys of all <see cref="AbTestable{T}"/> configurations, which the server can replace. From content/data/AbTest/AbTestRepo.json.
/// </summary>
public sealed class AbTestableRepository
{
    public string[] abTestableConfigs = [];

    public static AbTestableRepository Current => Run.Current.Get<Assets>().Load<AbTestableRepository>("data/AbTest/AbTestRepo")!;
}
