using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks the elements that plans and story have gathered, and writes what the map reads of them.</summary>
sealed class MapStep : IBuildStep
{
    static readonly JsonSerializerOptions json = new() { IncludeFields = true };

    public void Build(BuildContext context)
    {
        var map = context.Shared<MapElements>();
        if (map.Plans.Count == 0) return;
        var shelf = new PictureShelf(context);
        int before = context.Mistakes.Count;
        Check(context, map, shelf);
        if (context.Mistakes.Count > before) return;

        var icons = context.Shared<MapIcons>();
        foreach (var (key, asset) in new MapAssets(map, shelf, icons).All()) Write(key, asset);
        Write("scenery", new MapScenery(context, map, shelf).Describe());
        foreach (var look in map.Items.Where(item => item.Looks.Count > 1).SelectMany(item => item.Looks)) icons.Of(look.File);
        icons.Draw(context, shelf);

        void Write(string key, object asset) => context.Write($"data/map/{key}.json", JsonSerializer.SerializeToUtf8Bytes(asset, json));
    }

    static void Check(BuildContext context, MapElements map, PictureShelf shelf)
    {
        foreach (var element in map.All.Concat(map.Items))
            foreach (string mistake in MistakesOf(element, map, shelf)) context.AddMistake(element.File, element.Line, mistake);
        foreach (var plan in map.Plans)
            foreach (string mistake in MistakesOf(plan, map, shelf)) context.AddMistake(plan.File, 1, mistake);
    }

    static IEnumerable<string> MistakesOf(MapElement element, MapElements map, PictureShelf shelf)
    {
        string name = element.Name;
        if (map.Find(name) is { } first && first != element) yield return $"a second element is called '{name}', beside the one in {first.File}: rename one";
        if (element.Looks.Count == 0) yield return $"'{name}' has no look: give it a picture";
        foreach (var look in element.Looks)
            if (look.Kind == LookKind.Picture && shelf.Picture(look.File) == null)
                yield return $"there is no picture '{look.File}' for '{name}'{Spelling.Suggest(look.File, shelf.Pictures)}";
            else if (look.Kind == LookKind.Puppet && shelf.AnimationsOf(look.File) == null)
                yield return $"there is no puppet '{look.File}' for '{name}'{Spelling.Suggest(look.File, shelf.Puppets)}";
        if (element.IsPicked && element.Looks.Count != 4) yield return $"'{name}' is picked: give it a ruin and three looks";
        if (element.IsPerson && element.Pace <= 0) yield return $"'{name}' is a person and can't walk: give them a pace";
        if (element.Pace > 0 && element.Looks.Exists(look => look.Kind is not (LookKind.Picture or LookKind.Puppet)))
            yield return $"'{name}' can't move: only pictures and puppets do";
        // The loading screen would wait for such an area for ever.
        if (MapAssets.SubElementsOf(element, map) is []) yield return $"nothing belongs to the area '{name}': put something there";
    }

    static IEnumerable<string> MistakesOf(MapPlan plan, MapElements map, PictureShelf shelf)
    {
        foreach (var thing in plan.Things)
            if (plan.Scenery.Contains(thing.Name) && shelf.Picture(thing.File) == null)
                yield return $"there is no picture '{thing.File}'{Spelling.Suggest(thing.File, shelf.Pictures)}";
            else if (thing.Area != 0 && !plan.AreaNumbers.Contains(thing.Area))
                yield return $"'{thing.Name}' is said to stand in area {thing.Area}, which has no ground";
        string[] named = [.. plan.Picked, .. plan.Roaming, .. plan.Signposts.Keys, .. plan.Weak.SelectMany(weak => (string[])[weak.Name, weak.To])];
        foreach (string name in named.Where(name => map.Named(name).Count == 0))
            yield return $"there is no thing '{name}'{Spelling.Suggest(name, map.All.Select(e => e.Name))}";
        foreach (var weak in plan.Weak.Where(weak => map.Find(weak.To)?.IndexOf(weak.Look) == 0))
            yield return $"'{weak.To}' has no look '{weak.Look}' for '{weak.Name}' to come with";
    }
}
