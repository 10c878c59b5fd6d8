namespace Wemble.ContentBuilder;

/// <summary>Writes what the map reads, from the elements that plans and story have gathered.</summary>
sealed class MapStep : IBuildStep
{
    public void Build(Workshop shop)
    {
        foreach (var same in shop.Shared<MapElements>().All.GroupBy(e => e.Name).Where(g => g.Count() > 1))
            shop.Mistake(same.Last().File, same.Last().Line, $"a second element is called '{same.Key}', beside the one in {same.First().File}: rename one");
    }
}
