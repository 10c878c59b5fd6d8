using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Plays the days in every order that a player can choose, and tells what would go wrong on the ground.</summary>
sealed class Rehearsal(Script script)
{
    const int LooksToChoose = 3;

    readonly Silhouettes silhouettes = new(script.Context);
    readonly HashSet<(Line, MapElement)> told = [];

    public void PlayAll()
    {
        var town = new TownState();
        var progress = new Progress("days rehearsed", script.Days.Count);
        foreach (var day in script.Days)
        {
            town = PlayDay(day, town);
            foreach (var stroll in script.Strolls.Where(stroll => day.Tasks.Exists(task => stroll.After.Contains(task.Id)))) Play(stroll, 0, town, day.Areas);
            progress.OneMore();
        }
        TryGuests(town);
        // A feature's scene may come on any day: it is tried on the finished town, without the neighbours.
        foreach (var person in script.Cast.Values) town[person.Element] = new(IsShown: false);
        foreach (var scene in script.Scenes) Play(scene, 0, town, null);
    }

    /// <summary>A guest is won for good: it must be seen among the neighbours at home, all other prizes, and every look that things can be given.</summary>
    void TryGuests(TownState finished)
    {
        var prizes = script.Map.All.Where(element => element.IsPrize).ToList();
        var towns = Enumerable.Range(1, LooksToChoose).Select(look =>
        {
            var town = finished.Copy();
            foreach (var person in script.Cast.Values) town[person.Element] = new(IsShown: person.Home != null);
            foreach (var prize in prizes) town[prize] = new(IsShown: true);
            foreach (var thing in script.Map.All.Where(element => element.IsPicked)) town[thing] = new(IsShown: true, Math.Min(1 + look, thing.Looks.Count));
            return town;
        }).ToList();
        foreach (var guest in prizes.Where(prize => prize.IsLivingPrize))
            if (towns.Select(town => ObjectionIn(town, guest)).FirstOrDefault(objection => objection != null) is { } objection)
                script.Context.AddMistake(guest.File, guest.Line, objection);
    }

    string? ObjectionIn(TownState town, MapElement guest)
    {
        var ground = new Ground(script, silhouettes, town, guest.Map, openAreas: null);
        return ground.Objection(guest, guest.Place) is { } objection ? $"'{guest.Name}' {objection}{ground.Offer(guest, guest.Place)}" : null;
    }

    /// <summary>Half by half, all orders side by side; those that have led to the same town go on as one.</summary>
    TownState PlayDay(ScriptDay day, TownState morning)
    {
        List<(int[] Played, TownState Town)> ways = [(new int[day.Tasks.Count], morning)];
        for (int turns = day.Tasks.Sum(task => task.Halves.Count); turns > 0; turns--)
        {
            List<(int[] Played, TownState Town)> further = [];
            foreach (var (played, town) in ways)
                foreach (var (index, task) in day.Tasks.Index().Where(task => IsOpen(task.Index, played)))
                {
                    int[] then = [.. played];
                    var after = Play(task, then[index]++, town, day.Areas);
                    if (!further.Exists(way => way.Played.SequenceEqual(then) && !way.Town.Differences(after, withPeoplesPlaces: true).Any())) further.Add((then, after));
                }
            ways = further;
        }
        foreach (var element in ways.SelectMany(way => way.Town.Differences(ways[0].Town, withPeoplesPlaces: false)))
            day.Line.AddMistake(script.Context, $"how this day leaves '{element.Name}' depends on the order of its tasks");
        return ways[0].Town;

        bool IsFinished(int index, int[] played) => played[index] == day.Tasks[index].Halves.Count;
        bool IsOpen(int index, int[] played) =>
            !IsFinished(index, played) && day.Tasks[index].After.TrueForAll(id => IsFinished(day.Tasks.FindIndex(task => task.Id == id), played));
    }

    TownState Play(ScriptTask task, int half, TownState before, int[]? openAreas)
    {
        var town = before.Copy();
        var onStage = new Dictionary<MapElement, Line>();
        if (task.Kind == TaskKind.Stroll && script.Cast[task.Name].Element is var stroller) town[stroller] = town[stroller] with { IsShown = true };
        foreach (var beat in task.Halves[half])
        {
            var earlier = town.Copy();
            foreach (var cue in beat.Cues.OrderBy(cue => cue.At).ThenBy(cue => cue.Kind == CueKind.Bubble))
            {
                if (MistakeOf(cue, beat, town) is { } mistake) cue.Line.AddMistake(script.Context, mistake);
                town.Apply(cue);
                if (cue is { Kind: CueKind.Put or CueKind.Walk, Element.IsPerson: true }) onStage[cue.Element] = cue.Line;
            }
            if (beat.Cues.Exists(cue => cue.Kind is not (CueKind.Act or CueKind.Bubble or CueKind.Words))) CheckGround(beat, earlier, town, onStage, openAreas);
        }
        return town;
    }

    static string? MistakeOf(Cue cue, Beat beat, TownState town)
    {
        if (cue.Kind == CueKind.Words && !town.Names.Contains(cue.Name)) return $"{cue.Name} may have no name yet: let this task come after the one that asks for it";
        if (cue.Element is not { } who) return null;
        if (cue.Kind is CueKind.Bubble or CueKind.Act && !town[who].IsShown) return $"'{who.Name}' may be hidden here: show them first";
        if (cue is { Kind: CueKind.Walk or CueKind.Turn, HasOwnStart: false } && !who.IsPerson && town.PlaceOf(who) != cue.From)
            return $"another scene may have left '{who.Name}' elsewhere: say from=PLACE";
        bool IsSeen(Vector3 place) => beat.IsCovered || beat.Shot is not { } shot || shot.Shows(place);
        bool isUnseen = cue.Kind is CueKind.Bubble or CueKind.Act ? !IsSeen(town.PlaceOf(who)) : cue.Kind == CueKind.Walk && !IsSeen(cue.To) && !IsSeen(cue.From);
        return isUnseen && !cue.Through ? $"'{who.Name}' is out of view here: move the camera" : null;
    }

    void CheckGround(Beat beat, TownState earlier, TownState town, Dictionary<MapElement, Line> onStage, int[]? openAreas)
    {
        foreach (var company in onStage.Where(person => town[person.Key] is { IsShown: true, Through: false }).GroupBy(person => person.Key.Map))
        {
            var ground = new Ground(script, silhouettes, town, company.Key, openAreas);
            foreach (var (who, line) in company.Reverse())
                if (ground.Objection(who, town.PlaceOf(who)) is { } objection && told.Add((line, who)))
                    line.AddMistake(script.Context, $"'{who.Name}' {objection}{ground.Offer(who, town.PlaceOf(who))}");

            // What comes or goes in this very step is in nobody's way.
            foreach (var walk in beat.Cues.Where(cue => cue is { Kind: CueKind.Walk, Through: false, Element.IsPerson: true } && cue.Element.Map == company.Key))
                if (ground.Across(walk.From, walk.To) is { } thing && new Ground(script, silhouettes, earlier, company.Key, openAreas).Across(walk.From, walk.To) != null)
                    walk.Line.AddMistake(script.Context, $"'{walk.Element!.Name}' walks through '{thing}': go round it, or say 'through'");
        }
    }
}
