using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// What appears, changes, is chosen and given.
sealed partial class SceneWriter
{
    const float PickSeconds = 4;
    const string ClosesPanel = "change";

    /// <summary>Thrown in this step; the next one hides them.</summary>
    readonly List<MapElement> puffs = [];

    void ShowAll(Line line, float at, bool shows)
    {
        if (line.Words.Count < 2) Wrong(line, $"say what: '{line.Word(0)} Pump Buckets'");
        foreach (var thing in line.Words.Skip(1).SelectMany(name => Elements(line, name)))
        {
            Show(line, thing, at, shows);
            beat.Cues.Add(new(line, shows ? CueKind.Show : CueKind.Hide, thing, at));
        }
    }

    void Show(Line line, MapElement thing, float at, bool shows)
    {
        if (at == 0) beat.Add(shows ? "CharacterElementShowList" : "CharacterElementHideList", thing.Name);
        else Change(line, thing, at, shows);
    }

    JsonObject Change(Line line, MapElement thing, float at, bool shows)
    {
        const float Rounding = .001f;
        if (at < ChangeSeconds - Rounding) Wrong(line, $"a change comes at once or after {ChangeSeconds} s at the earliest");
        var change = new JsonObject
        {
            ["MapElementConfig"] = thing.Name, ["HasVisible"] = true, ["Visible"] = shows, ["Delay"] = MathF.Round(Math.Max(at - ChangeSeconds, 0), 3),
        };
        beat.Add("StaticItemConfigs", change);
        beat.Take(ClosesPanel);
        beat.LastsTo(at);
        return change;
    }

    int Look(Line line, MapElement thing, string name) =>
        line.CheckName(context, $"look of {thing.Name}", name, thing.Looks.Select(look => look.Name)) ? thing.IndexOf(name) : 1;

    void SetLook(Line line, float at)
    {
        string? via = line.Option("via");
        if (via != null && task.IsReverted) Wrong(line, "a preview has no 'via': use two steps");
        if (!HasWords(line, 2, "set Wheat stage-1")) return;
        foreach (var thing in Elements(line, line.Word(1)))
        {
            if (thing.IsPicked) Wrong(line, $"'{thing.Name}' is picked, and a 'set' would cost the player their choice: hide and show it");
            var cue = new Cue(line, CueKind.Set, thing, at == 0 ? ChangeSeconds : at) { Look = Look(line, thing, line.Word(2)) };
            var change = Change(line, thing, cue.At, shows: true);
            change["EndVariationElementConfig"] = cue.Look;
            if (via != null) change["VariationElementConfig"] = Look(line, thing, via);
            beat.Cues.Add(cue);
        }
    }

    void Pick(Line line, float at)
    {
        if (!Once(line, "pick") || !HasWords(line, 1, "pick Gate") || Elements(line, line.Word(1)) is not [var first, ..] group) return;
        if (!first.IsPicked) Wrong(line, $"'{first.Name}' has no looks to choose from: list it under \"picked\" in its plan");
        beat.Set(("ElementDynamicConfig", first.Name));
        beat.Take(ClosesPanel);
        beat.LastsTo(PickSeconds);
        beat.Cues.AddRange(group.Select(thing => new Cue(line, CueKind.Pick, thing) { Look = Math.Min(2, thing.Looks.Count) }));
    }

    void Give(Line line, float at)
    {
        beat.Take(ClosesPanel);
        if (int.TryParse(line.Word(2), out int state) && script.Map.Find(line.Word(1)) == null)
            beat.Add("StaticItemConfigs", new JsonObject { ["MapItemConfig"] = line.Word(1), ["StateIndex"] = state, ["EndStateIndex"] = state });
        else if (Element(line, line.Word(1)) is { } prize)
        {
            if (!prize.IsPrize) Wrong(line, $"'{prize.Name}' is no prize: say 'prize' on its 'prop' line");
            int look = line.Words.Count > 2 ? Look(line, prize, line.Word(2)) : 1;
            beat.Add("ClaimInfos", new JsonObject { ["MapElementConfig"] = prize.Name, ["VariationElementConfig"] = look });
        }
    }

    void Puff(Line line, float at)
    {
        if (!HasWords(line, 2, "puff dust Gate") || Place(line, line.Word(2)) is not { } place) return;
        if (!line.CheckName(context, "burst", line.Word(1), script.Bursts)) return;
        var puff = script.Map.Add(new($"puff-{task.Id}-{line.Number - task.Line.Number}", map, line.File, line.Number) { IsStored = false });
        puff.Looks.Add(new("plain", LookKind.Burst, line.Word(1), place));
        Show(line, puff, at, shows: true);
        puffs.Add(puff);
    }
}
