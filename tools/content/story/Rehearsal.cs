namespace Wemble.ContentBuilder;

/// <summary>
/// Plays the story's tasks in every order that a player can choose, and reports what would look wrong: people who stand in things, behind
/// them or too close together, who walk through things, or who are out of view.
/// </summary>
sealed class Rehearsal(Script script)
{
    /// <summary>How many looks the player can choose from when a thing is restored.</summary>
    const int LookChoices = 3;

    readonly Silhouettes silhouettes = new(script.Context);

    /// <summary>Each line's problems with a person are reported once, however many orders show them.</summary>
    readonly HashSet<(Line, MapElement)> reported = [];

    /// <summary>Plays the whole story, and reports everything that would look wrong.</summary>
    public void PlayAll()
    {
        var town = new TownState();
        var progress = new Progress("days rehearsed", script.Days.Count);
        foreach (var day in script.Days)
        {
            town = PlayDay(day, town);
            var newStrolls = script.Strolls.Where(stroll => day.Tasks.Exists(task => stroll.After.Contains(task.Id)));
            // The game undoes all changes of a stroll, so the town stays as it was.
            foreach (var stroll in newStrolls) Play(stroll, town, day.Areas);
            progress.CountOne();
        }
        CheckMovingPrizes(town);  // animals and robots that players can win for the town

        // The scenes of events and passes may be played on any day. They are checked on the finished town, without its people.
        foreach (var person in script.Cast.Values) town[person.Element] = new(IsShown: false);
        foreach (var scene in script.Scenes) Play(scene, town, openAreas: null);
    }

    /// <summary>
    /// Checks that prizes which move, like animals, stand where they can be seen, no matter which looks the player has chosen for the
    /// things around them.
    /// </summary>
    void CheckMovingPrizes(TownState finishedTown)
    {
        var towns = Enumerable.Range(1, LookChoices).Select(choice => CopyWithPrizes(finishedTown, choice)).ToList();
        foreach (var prize in script.Maps.Elements.Where(element => element.IsMovingPrize))
        {
            string? problem = towns.Select(town => FindProblemOfPrize(prize, town)).FirstOrDefault(problem => problem != null);
            if (problem != null) script.Context.AddMistake(prize.File, prize.Line, problem);
        }
    }

    /// <summary>Returns a copy of the finished town in which all prizes are shown and the people are at home.</summary>
    /// <param name="choice">Which look the player has chosen for everything that has a choice: 1 for the first one.</param>
    TownState CopyWithPrizes(TownState finishedTown, int choice)
    {
        var town = finishedTown.Copy();
        foreach (var person in script.Cast.Values) town[person.Element] = new(IsShown: person.Home != null);
        foreach (var prize in script.Maps.Elements.Where(element => element.IsPrize)) town[prize] = new(IsShown: true);
        foreach (var thing in script.Maps.Elements.Where(element => element.PlayerPicksLook))
            town[thing] = new(IsShown: true, Look: Math.Min(1 + choice, thing.Looks.Count));  // look 1 is the ruin
        return town;
    }

    string? FindProblemOfPrize(MapElement prize, TownState town)
    {
        var placeChecker = new PlaceChecker(script, silhouettes, town, prize.Map, openAreas: null);
        string? problem = placeChecker.FindProblem(prize, prize.Place);
        return problem == null ? null : $"'{prize.Name}' {problem}{placeChecker.SuggestPlace(prize, prize.Place)}";
    }

    /// <summary>
    /// Plays the tasks of a day in all possible orders. Each round plays one more task, or half of one, from every state that the last
    /// round has reached. Different orders that lead to the same state are continued only once.
    /// </summary>
    /// <returns>The town after the day.</returns>
    TownState PlayDay(ScriptDay day, TownState townBefore)
    {
        // A state is how many parts of each task are played, and the town after them.
        List<(int[] PlayedParts, TownState Town)> states = [(new int[day.Tasks.Count], townBefore)];
        int rounds = day.Tasks.Sum(task => task.Parts.Count);
        for (int round = 0; round < rounds; round++)
        {
            List<(int[] PlayedParts, TownState Town)> nextStates = [];
            foreach (var (playedParts, town) in states)
            {
                foreach (var (index, task) in day.Tasks.Index())
                {
                    if (!IsOpen(index, playedParts)) continue;
                    var townAfter = Play(task, town, day.Areas, part: playedParts[index]);
                    int[] playedAfter = [.. playedParts];
                    playedAfter[index]++;
                    bool isKnown = nextStates.Exists(state =>
                        state.PlayedParts.SequenceEqual(playedAfter)
                        && !state.Town.Differences(townAfter, withPlacesOfPeople: true).Any());
                    if (!isKnown) nextStates.Add((playedAfter, townAfter));
                }
            }
            states = nextStates;
        }

        // All orders must lead to the same town, or the next day would begin differently for each player.
        foreach (var element in states.SelectMany(state => state.Town.Differences(states[0].Town, withPlacesOfPeople: false)))
            day.Line.AddMistake(script.Context, $"how this day leaves '{element.Name}' depends on the order of its tasks");
        return states[0].Town;

        bool IsFinished(int index, int[] playedParts) => playedParts[index] == day.Tasks[index].Parts.Count;

        bool IsOpen(int index, int[] playedParts)
        {
            if (IsFinished(index, playedParts)) return false;
            return day.Tasks[index].After.TrueForAll(id => IsFinished(day.Tasks.FindIndex(task => task.Id == id), playedParts));
        }
    }

    /// <summary>Plays a task, or one half of it if it has two, and reports its mistakes.</summary>
    /// <param name="openAreas">The areas that are open at this time. People in other areas are reported. Null if all are open.</param>
    /// <returns>The town afterwards.</returns>
    TownState Play(ScriptTask task, TownState townBefore, int[]? openAreas, int part = 0)
    {
        var town = townBefore.Copy();
        if (task.Kind == TaskKind.Stroll)
        {
            // The game only begins a stroll while the person is visible. So the person is always visible at the start.
            var stroller = script.PersonOf(task).Element;
            town[stroller] = town[stroller] with { IsShown = true };
        }
        // The people whom this scene has moved so far, each with the last line that has moved them. Wrong places are reported at this line.
        var movedPeople = new Dictionary<MapElement, Line>();
        foreach (var step in task.Parts[part])
        {
            var townBeforeStep = town.Copy();
            // Of the cues at the same moment, bubbles come last: a person may speak as soon as they appear.
            foreach (var cue in step.Cues.OrderBy(cue => cue.Delay).ThenBy(cue => cue.Kind == CueKind.Bubble))
            {
                string? mistake = MistakeOf(cue, step, town);
                if (mistake != null) cue.Line.AddMistake(script.Context, mistake);
                town.Apply(cue);
                if (cue is { Kind: CueKind.Put or CueKind.Walk, Element.IsPerson: true }) movedPeople[cue.Element] = cue.Line;
            }
            bool leavesTownAsItIs = step.Cues.TrueForAll(cue => cue.Kind is CueKind.Act or CueKind.Bubble or CueKind.SayName);
            if (!leavesTownAsItIs) ReportPeopleAtWrongPlaces(step, townBeforeStep, town, movedPeople, openAreas);
        }
        return town;
    }

    /// <summary>
    /// Checks one cue of a scene (something that happens, such as a person's walk): whether it would look right in the town as it is then.
    /// </summary>
    /// <returns>The mistake, in words. Null if there is none.</returns>
    static string? MistakeOf(Cue cue, StepDraft step, TownState town)
    {
        if (cue.Kind == CueKind.SayName && !town.Names.Contains(cue.Name))
            return $"{cue.Name} may have no name yet: let this task come after the one that asks for it";
        var element = cue.Element;
        if (element == null) return null;

        bool actsOnTheSpot = cue.Kind is CueKind.Bubble or CueKind.Act;
        if (actsOnTheSpot && !town[element].IsShown) return $"'{element.Name}' may be hidden here: show them first";

        // If the script doesn't say where a thing starts to move, cue.From is an assumption. The thing must really be at this place.
        if (cue.HasAssumedStart && town.PlaceOf(element) != cue.From)
            return $"another scene may have left '{element.Name}' elsewhere: say from=PLACE";

        // The rest checks that the player can see what happens.
        if (cue.IgnoresObstacles) return null;  // the word "through" in the script allows both obstacles and places out of view
        if (step.IsTownHidden) return null;
        if (step.Shot is not { } shot) return null;  // until the scene moves the camera, the player may be looking anywhere
        bool isOutOfView = false;
        if (actsOnTheSpot) isOutOfView = !shot.Shows(town.PlaceOf(element));
        else if (cue.Kind == CueKind.Walk) isOutOfView = !shot.Shows(cue.To) && !shot.Shows(cue.From);
        return isOutOfView ? $"'{element.Name}' is out of view here: move the camera" : null;
    }

    /// <summary>
    /// Reports people who stand at a wrong place after this step, or who have walked through things in it. People who moved in earlier
    /// steps are checked too, because this step may have put something where they stand.
    /// </summary>
    /// <param name="movedPeople">The people whom the scene has moved so far, each with the script's line that has moved them.</param>
    void ReportPeopleAtWrongPlaces(
        StepDraft step, TownState townBefore, TownState townAfter, Dictionary<MapElement, Line> movedPeople, int[]? openAreas)
    {
        var peopleToCheck = movedPeople.Where(person => townAfter[person.Key] is { IsShown: true, IgnoresObstacles: false });
        foreach (var peopleOfMap in peopleToCheck.GroupBy(person => person.Key.Map))
        {
            int map = peopleOfMap.Key;
            var placeChecker = new PlaceChecker(script, silhouettes, townAfter, map, openAreas);
            foreach (var (person, line) in peopleOfMap)
            {
                var place = townAfter.PlaceOf(person);
                string? problem = placeChecker.FindProblem(person, place);
                if (problem == null) continue;
                bool isNewReport = reported.Add((line, person));
                if (!isNewReport) continue;
                line.AddMistake(script.Context, $"'{person.Name}' {problem}{placeChecker.SuggestPlace(person, place)}");
            }
            CheckWalks(step, map, placeChecker, townBefore, openAreas);
        }
    }

    /// <summary>Reports people who walk through things on this map.</summary>
    /// <param name="placeChecker">Knows what stands on the map after the step.</param>
    void CheckWalks(StepDraft step, int map, PlaceChecker placeChecker, TownState townBefore, int[]? openAreas)
    {
        var walks = step.Cues.Where(cue =>
            cue is { Kind: CueKind.Walk, IgnoresObstacles: false, Element.IsPerson: true } && cue.Element.Map == map);
        foreach (var walk in walks)
        {
            string? obstacle = placeChecker.FindObstacleBetween(walk.From, walk.To);
            if (obstacle == null) continue;
            // Perhaps the obstacle only appears when the person has passed. So report it only if the way was blocked before the step.
            var placeCheckerBefore = new PlaceChecker(script, silhouettes, townBefore, map, openAreas);
            if (placeCheckerBefore.FindObstacleBetween(walk.From, walk.To) == null) continue;
            walk.Line.AddMistake(script.Context, $"'{walk.Element!.Name}' walks through '{obstacle}': go round it, or say 'through'");
        }
    }
}
