using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// Who stands, walks and acts.
sealed partial class SceneWriter
{
    const float LongestWalk = 4, LongestWayHome = 3;

    /// <summary>Where this scene has put them so far.</summary>
    readonly Dictionary<MapElement, Vector3> places = [];
    readonly Dictionary<MapElement, bool> looksLeft = [];

    /// <summary>Things stand where the plan says; of people, only this scene knows.</summary>
    Vector3? PlaceOf(Line line, MapElement who)
    {
        if (places.TryGetValue(who, out var place)) return place;
        if (!who.IsPerson) return who.Place;
        Wrong(line, $"this scene has not put '{who.Name}' anywhere yet, and tasks come in any order: 'put' them first");
        return null;
    }

    static bool IsLeftOf(Vector3 place, Vector3 other) => place.X - place.Y < other.X - other.Y;

    /// <returns>Null: as they are. A thing is mirrored only when the line says so.</returns>
    bool? Facing(Line line, MapElement who, Vector3 standing, bool? usual)
    {
        string? face = line.Option("face");
        if (face == "keep" && task.IsReverted) Wrong(line, "a preview or a stroll can't keep a facing: say which");
        if (face == "keep") PlaceOf(line, who);
        return face switch
        {
            "keep" => null,
            null => who.IsPerson ? usual : null,
            "left" or "right" => face == "left",
            _ => Place(line, face) is { } place ? IsLeftOf(place, standing) : null,
        };
    }

    JsonObject Move(Cue cue, bool? toLeft)
    {
        var who = cue.Element!;
        if (who.Pace == 0) who.Pace = MapElement.ThingPace;
        bool wasLeft = looksLeft.GetValueOrDefault(who, who.Looks[0].Flip);
        (places[who], looksLeft[who]) = (cue.To, toLeft ?? wasLeft);
        var move = new JsonObject
        {
            ["EntityConfig"] = who.Name, ["CharacterEndPos"] = Beat.Vector(MapSpace.ToWorld(cue.To)), ["CharacterMoveDelay"] = cue.At,
            ["IgnoreRotation"] = toLeft == null, ["CharacterEndRotaion"] = Rotation(toLeft ?? wasLeft),
        };
        beat.Add("CharacterMoveInfos", move);
        beat.Cues.Add(cue);
        if (cue.Kind != CueKind.Walk) return move;
        move["HasStartPos"] = true;
        move["CharacterStartPos"] = Beat.Vector(MapSpace.ToWorld(cue.From));
        move["CharacterStartRotaion"] = Rotation(who.IsPerson ? IsLeftOf(cue.To, cue.From) : wasLeft);
        beat.LastsTo(cue.At + SecondsOf(cue));
        return move;
    }

    static JsonObject Rotation(bool isLeft) => Beat.Vector(isLeft ? MapSpace.FacingLeft : MapSpace.FacingRight);
    static float SecondsOf(Cue walk) => Vector3.Distance(MapSpace.ToWorld(walk.From), MapSpace.ToWorld(walk.To)) / walk.Element!.Pace;

    void Put(Line line, float at)
    {
        bool through = Flag(line, "through");
        if (!HasWords(line, 2, "put toranj gate-left") || script.Place(line, line.Word(2)) is not var (itsMap, to)) return;
        // Also on the map that is being left: it is tidied behind the cover.
        if ((script.Cast.GetValueOrDefault(line.Word(1))?.On(itsMap, script.Map) ?? Element(line, line.Word(1))) is not { } who) return;
        if (who.Map != itsMap) Wrong(line, $"'{who.Name}' belongs to the other map");
        Move(new(line, CueKind.Put, who, at) { To = to, Through = through }, Facing(line, who, to, usual: false));
    }

    void Turn(Line line, float at)
    {
        if (!HasWords(line, 1, "turn toranj face=left") || Element(line, line.Word(1)) is not { } who || PlaceOf(line, who) is not { } place) return;
        Move(new(line, CueKind.Turn, who, at) { From = place, To = place }, Facing(line, who, place, !looksLeft.GetValueOrDefault(who)));
    }

    void Walk(Line line, float at)
    {
        bool through = Flag(line, "through"), follows = Flag(line, "follow");
        string? start = line.Option("from"), gait = line.Option("as");
        if (!HasWords(line, 2, "walk toranj gate-left") || Element(line, line.Word(1)) is not { } who || Place(line, line.Word(2)) is not { } to) return;
        if ((start == null ? PlaceOf(line, who) : Place(line, start)) is not { } from) return;
        var cue = new Cue(line, CueKind.Walk, who, at) { From = from, To = to, Through = through, HasOwnStart = start != null };
        var move = Move(cue, Facing(line, who, to, IsLeftOf(to, from)));
        if (SecondsOf(cue) > LongestWalk) Wrong(line, $"this walk takes {SecondsOf(cue):0.0} s: keep it under {LongestWalk}, or cut");
        if (gait != null && Animation(line, who.Looks[0].File, gait) is { } animation)
            (move["overrideWalkAnimation"], move["overrideAnimationName"]) = (true, animation.Name);
        if (!follows) return;
        move["CharacterCameraFollow"] = true;
        shot = new(to, shot?.Size ?? UsualSize);
    }

    void Act(Line line, float at)
    {
        string? then = line.Option("then");
        float time = Seconds(line, "time", 0);
        if (!HasWords(line, 2, "act toranj happy") || Element(line, line.Word(1)) is not { } who || PlaceOf(line, who) == null) return;
        if (Animation(line, who.Looks[0].File, line.Word(2)) is not { } animation) return;
        var act = Play(who, animation.Name, at, time > 0 ? time : animation.Seconds);
        beat.Cues.Add(new(line, CueKind.Act, who, at));
        if (then != null && Animation(line, who.Looks[0].File, then) is { } after)
            (act["HasFinishedAnimation"], act["CharacterFinishedAnimationV2"]) = (true, after.Name);
    }

    JsonObject Play(MapElement who, string animation, float at, float seconds)
    {
        var act = new JsonObject
        {
            ["MapElementConfig"] = who.Name, ["CharacterAnimationV2"] = animation, ["CharacterAnimationDelay"] = at, ["AnimationRealDuration"] = seconds,
        };
        beat.Add("CharacterAnimationInfos", act);
        beat.LastsTo(at + seconds);
        return act;
    }

    /// <summary>Another scene may have left the cat asleep.</summary>
    void WakeThosePut()
    {
        foreach (var put in beat.Cues.Where(cue => cue is { Kind: CueKind.Put, Element.IsPerson: true }))
            if (!beat.Cues.Exists(cue => cue.Kind == CueKind.Act && cue.Element == put.Element && cue.At <= put.At))
                Play(put.Element!, script.Shelf.AnimationsOf(put.Element!.Looks[0].File) is [var idle, ..] ? idle.Name : "", put.At, 0);
    }

    /// <summary>Whoever has settled is at home when the scene is over: their strolls begin there, and the next scene finds the stage clear.</summary>
    void SendHome()
    {
        var cues = beats.SelectMany(earlier => earlier.Cues.OrderBy(cue => cue.At)).ToList();
        var leaving = script.Cast.Values.Where(person => person.SettlesOnDay <= (task.Day?.Number ?? script.Days.Count) && IsAway(person)).ToList();
        if (leaving.Count == 0) return;
        bool areSeen = staysDark == null && map == Script.Town;
        if (areSeen) SetOff(leaving);
        Begin(beat.Line);
        foreach (var person in leaving)
        {
            var home = new Cue(beat.Line, CueKind.Put, person.Element) { From = places[person.Element], To = person.Home!.Value };
            var move = Move(home, IsLeftOf(Vector3.Zero, home.To));
            if (areSeen) move["SeenAfter"] = Math.Min(SecondsOf(home), LongestWayHome);
        }
        WakeThosePut();

        bool IsAway(Person person) => places.TryGetValue(person.Element, out var place) && place != person.Home
            && cues.FindLast(cue => cue.Element == person.Element && (cue.Moves || cue.Kind is CueKind.Show or CueKind.Hide))?.Kind != CueKind.Hide;
    }

    /// <summary>They fade on their first steps homewards, and are seen there when they could have arrived. So short a way is not checked.</summary>
    void SetOff(List<Person> leaving)
    {
        const float Seconds = .75f, FadesAt = .5f;
        Begin(beat.Line);
        foreach (var person in leaving)
        {
            var (who, from) = (person.Element, places[person.Element]);
            var way = (person.Home!.Value - from) with { Z = 0 };
            var to = from + Vector3.Normalize(way) * Math.Min(who.Pace * Seconds, way.Length());
            Move(new(beat.Line, CueKind.Walk, who) { From = from, To = to, Through = true }, IsLeftOf(to, from));
            Change(beat.Line, who, FadesAt, shows: false);
            beat.Cues.Add(new(beat.Line, CueKind.Hide, who, FadesAt));
        }
    }
}
