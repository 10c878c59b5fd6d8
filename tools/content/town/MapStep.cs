using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Checks all elements that the plans and the story have added to the maps, and writes the map's tables for the game.</summary>
sealed class MapStep : IBuildStep
{
    /// <summary>A ruin, and three looks from which the player chooses.</summary>
    const int LooksOfPickedThing = 4;

    static readonly JsonSerializerOptions json = new() { IncludeFields = true };

    public void Build(BuildContext context)
    {
        var maps = context.Shared<MapElements>();
        if (maps.Plans.Count == 0) return;
        var art = new ArtIndex(context);

        int mistakesBefore = context.Mistakes.Count;
        Check(context, maps, art);
        if (context.Mistakes.Count > mistakesBefore) return;

        // MapTables also requests an icon for each look that the player can choose.
        var icons = context.Shared<MapIcons>();
        foreach (var (key, table) in new MapTables(maps, art, icons).All()) Write(key, table);
        Write("scenery", new MapScenery(context, maps, art).Describe());

        // MapTables requests no icons for the things from older events, but the player can choose their looks too.
        foreach (var thing in maps.OldEventItems.Where(thing => thing.Looks.Count > 1))
        {
            foreach (var look in thing.Looks) icons.Request(look.File);
        }
        icons.Draw(context, art);

        void Write(string key, object table) => context.Write($"data/map/{key}.json", JsonSerializer.SerializeToUtf8Bytes(table, json));
    }

    static void Check(BuildContext context, MapElements maps, ArtIndex art)
    {
        foreach (var element in maps.Elements.Concat(maps.OldEventItems))
        {
            foreach (string mistake in MistakesOf(element, maps, art)) context.AddMistake(element.File, element.Line, mistake);
        }
        foreach (var plan in maps.Plans)
        {
            foreach (string mistake in MistakesOf(plan, maps, art)) context.AddMistake(plan.File, 1, mistake);
        }
    }

    static IEnumerable<string> MistakesOf(MapElement element, MapElements maps, ArtIndex art)
    {
        string name = element.Name;
        var firstOfName = maps.Find(name);
        if (firstOfName != null && firstOfName != element)
            yield return $"a second element is called '{name}', beside the one in {firstOfName.File}: rename one";
        if (element.Looks.Count == 0) yield return $"'{name}' has no look: give it a picture";
        foreach (var look in element.Looks)
        {
            if (look.Kind == LookKind.Picture && art.Picture(look.File) == null)
                yield return $"there is no picture '{look.File}' for '{name}'{Spelling.Suggest(look.File, art.Pictures)}";
            if (look.Kind == LookKind.Puppet && art.AnimationsOf(look.File) == null)
                yield return $"there is no puppet '{look.File}' for '{name}'{Spelling.Suggest(look.File, art.Puppets)}";
        }
        if (element.PlayerPicksLook && element.Looks.Count != LooksOfPickedThing)
            yield return $"the player picks the look of '{name}': give it a ruin and three looks";
        if (element.IsPerson && element.Pace <= 0) yield return $"'{name}' is a person and can't walk: give them a pace";
        bool canMove = element.Looks.TrueForAll(look => look.Kind is LookKind.Picture or LookKind.Puppet);
        if (element.Pace > 0 && !canMove) yield return $"'{name}' can't move: only pictures and puppets do";
        // A placeholder stands for an area until the area's last element is loaded. Without elements, it would stay forever.
        var elementsOfArea = MapTables.ElementsOfArea(element, maps);  // null if this element isn't a placeholder
        if (elementsOfArea is []) yield return $"nothing belongs to the area '{name}': put something there";
    }

    static IEnumerable<string> MistakesOf(MapPlan plan, MapElements maps, ArtIndex art)
    {
        foreach (var thing in plan.Things)
        {
            // Scenery and mist have no elements of their own, so the check of the elements doesn't find their missing pictures.
            if (!plan.HasOwnElement(thing) && art.Picture(thing.File) == null)
                yield return $"there is no picture '{thing.File}'{Spelling.Suggest(thing.File, art.Pictures)}";
            else if (thing.Area != 0 && !plan.AreaNumbers.Contains(thing.Area))
                yield return $"'{thing.Name}' is said to stand in area {thing.Area}, which has no ground";
        }

        // The lists of the plan must name things that exist. A "weak" thing is only shown while another thing (weak.To) has a certain look.
        var namesInWeak = plan.Weak.SelectMany(weak => (string[])[weak.Name, weak.To]);
        string[] listedNames = [.. plan.Picked, .. plan.Roaming, .. plan.Signposts.Keys, .. namesInWeak];
        foreach (string name in listedNames.Where(name => maps.Named(name).Count == 0))
            yield return $"there is no thing '{name}'{Spelling.Suggest(name, maps.Elements.Select(element => element.Name))}";
        foreach (var (weakName, otherName, look) in plan.Weak)
        {
            var otherThing = maps.Find(otherName);
            if (otherThing != null && !otherThing.HasLook(look))
                yield return $"'{otherName}' has no look '{look}' for '{weakName}' to come with";
        }
    }
}
