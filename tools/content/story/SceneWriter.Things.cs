using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// The commands that show, hide or change things, let the player choose their looks, or give them to the player.
sealed partial class SceneWriter
{
    /// <summary>How long the player is expected to need to choose a look.</summary>
    const float PickSeconds = 4;

    /// <summary>
    /// Marks a step that changes things. The game closes the dialogue panel for that, so nobody can speak in the same step.
    /// </summary>
    const string ClosesPanel = "change";

    /// <summary>The bursts that this step shows. The next step hides them.</summary>
    readonly List<MapElement> burstsToHide = [];

    void ShowOrHideAll(Line line, float delay, bool shows)
    {
        if (line.Words.Count < 2) AddMistake(line, $"say what: '{line.Word(0)} Pump Buckets'");
        foreach (var element in line.Words.Skip(1).SelectMany(name => FindElements(line, name)))
            ShowOrHide(line, element, delay, shows);
    }

    void ShowOrHide(Line line, MapElement element, float delay, bool shows)
    {
        WriteVisibility(line, element, delay, shows);
        step.Cues.Add(new(line, shows ? CueKind.Show : CueKind.Hide, element, delay));  // for the builder's checks
    }

    /// <summary>Writes into the step that the game shows or hides an element.</summary>
    void WriteVisibility(Line line, MapElement element, float delay, bool shows)
    {
        if (delay == 0) step.AddToList(shows ? "CharacterElementShowList" : "CharacterElementHideList", element.Name);
        else AddChange(line, element, delay, shows);
    }

    /// <summary>Shows or hides a thing some time after the start of the step. The game closes the dialogue panel for that.</summary>
    /// <param name="delay">In seconds, above 0. Changes without a delay are handled by the callers.</param>
    /// <returns>The change as the game reads it.</returns>
    JsonObject AddChange(Line line, MapElement element, float delay, bool shows)
    {
        const float RoundingError = .001f;
        if (delay < ShortestChangeDelay - RoundingError)
            AddMistake(line, $"a change comes at once or after {ShortestChangeDelay} s at the earliest");
        // The game adds the shortest delay itself.
        float delayInGame = MathF.Round(Math.Max(delay - ShortestChangeDelay, 0), 3);
        var change = new JsonObject
        {
            ["MapElementConfig"] = element.Name,
            ["HasVisible"] = true,
            ["Visible"] = shows,
            ["Delay"] = delayInGame,
        };
        step.AddToList("StaticItemConfigs", change);
        step.AddPart(ClosesPanel);
        step.ExtendTo(delay);
        return change;
    }

    /// <returns>The number of the look, from 1. A wrong name is reported as a mistake.</returns>
    int FindLook(Line line, MapElement thing, string name)
    {
        bool isKnown = line.CheckName(context, $"look of {thing.Name}", name, thing.Looks.Select(look => look.Name));
        return isKnown ? thing.LookNumber(name) : 1;
    }

    /// <summary>
    /// Shows things in another look, for a line like <c>set Wheat stage-2</c>. With <c>via=stage-1</c>, they first have that look for a
    /// moment.
    /// </summary>
    void SetLook(Line line, float delay)
    {
        string? lookBetween = line.Option("via");
        // In previews, the game shows the final look at once.
        if (lookBetween != null && task.IsPreviewOrStroll) AddMistake(line, "a preview has no 'via': use two steps");
        if (!CheckArgumentCount(line, 2, example: "set Wheat stage-1")) return;
        foreach (var thing in FindElements(line, line.Word(1)))
        {
            if (thing.PlayerPicksLook)
                AddMistake(line, $"the player picks the look of '{thing.Name}', and a 'set' would replace it: hide and show the thing");
            int look = FindLook(line, thing, line.Word(2));
            // Without a delay, the look changes as soon as the game can do it: after ShortestChangeDelay.
            float possibleDelay = delay == 0 ? ShortestChangeDelay : delay;
            var change = AddChange(line, thing, possibleDelay, shows: true);
            change["EndVariationElementConfig"] = look;
            if (lookBetween != null) change["VariationElementConfig"] = FindLook(line, thing, lookBetween);
            step.Cues.Add(new(line, CueKind.Set, thing, possibleDelay) { Look = look });  // for the builder's checks
        }
    }

    /// <summary>Lets the player choose how a thing looks. If several things share the name, all get the chosen look.</summary>
    void Pick(Line line)
    {
        if (!TryAddPart(line, "pick")) return;
        if (!CheckArgumentCount(line, 1, example: "pick Gate")) return;
        var things = FindElements(line, line.Word(1));
        if (things.Count == 0) return;
        string name = things[0].Name;
        if (!things[0].PlayerPicksLook) AddMistake(line, $"'{name}' has no looks to choose from: list it under \"picked\" in its plan");
        step.Set(("ElementDynamicConfig", name));  // lets the player choose
        step.AddPart(ClosesPanel);  // the game closes the dialogue panel while the player chooses
        step.ExtendTo(PickSeconds);
        foreach (var thing in things)
        {
            // The player chooses the look in the game. The builder's checks assume look 2, because look 1 is the ruin.
            int lookForChecks = Math.Min(2, thing.Looks.Count);
            step.Cues.Add(new Cue(line, CueKind.Pick, thing) { Look = lookForChecks });
        }
    }

    /// <summary>
    /// Gives the player one look of a thing. Most looks have names, but those of things from older events have numbers, as in
    /// <c>give TomatoCar 2</c>.
    /// </summary>
    void Give(Line line)
    {
        step.AddPart(ClosesPanel);  // the game closes the dialogue panel when it gives something
        string thing = line.Word(1);
        bool isFromOlderEvent = int.TryParse(line.Word(2), out int lookNumber) && script.Maps.Find(thing) == null;
        if (isFromOlderEvent) GiveThingFromOlderEvent(thing, lookNumber);
        else GivePrize(line);
    }

    void GiveThingFromOlderEvent(string thing, int look)
    {
        // The game gives the player the looks StateIndex and EndStateIndex. To give only one look, both are the same.
        var item = new JsonObject { ["MapItemConfig"] = thing, ["StateIndex"] = look, ["EndStateIndex"] = look };
        step.AddToList("StaticItemConfigs", item);
    }

    /// <summary>Gives the player a look of a prize. If the line names no look, this is the first one.</summary>
    void GivePrize(Line line)
    {
        var prize = FindElement(line, line.Word(1));
        if (prize == null) return;
        if (!prize.IsPrize) AddMistake(line, $"'{prize.Name}' is no prize: say 'prize' on its 'prop' line");
        int look = line.Words.Count > 2 ? FindLook(line, prize, line.Word(2)) : 1;
        step.AddToList("ClaimInfos", new JsonObject { ["MapElementConfig"] = prize.Name, ["VariationElementConfig"] = look });
    }

    /// <summary>Throws a burst of particles. Each burst is a new element of the map, which plays when it is shown.</summary>
    void Puff(Line line, float delay)
    {
        if (!CheckArgumentCount(line, 2, example: "puff dust Gate")) return;
        if (FindPlace(line, line.Word(2)) is not { } place) return;
        string burst = line.Word(1);
        if (!line.CheckName(context, "burst", burst, script.Bursts)) return;
        int lineInTask = line.Number - task.Line.Number;
        string name = $"puff-{task.Id}-{lineInTask}";
        // The next step hides the burst again, so the game needn't save whether it is shown.
        var puff = script.Maps.Add(new(name, mapNumber, line.File, line.Number) { IsStored = false });
        puff.Looks.Add(new("plain", LookKind.Burst, burst, place));
        WriteVisibility(line, puff, delay, shows: true);
        burstsToHide.Add(puff);
    }
}
