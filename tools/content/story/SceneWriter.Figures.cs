using System.Numerics;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

// The commands that move people and things, or play their animations: put, walk, turn and act.
sealed partial class SceneWriter
{
    /// <summary>Where the people and things stand that this scene has moved so far.</summary>
    readonly Dictionary<MapElement, Vector3> currentPlaces = [];

    /// <summary>Whether the people and things that this scene has moved look to the left.</summary>
    readonly Dictionary<MapElement, bool> looksLeft = [];

    /// <summary>
    /// Where a person or thing stands now. A thing that this scene hasn't moved is where the map's plan has put it. A person may be
    /// anywhere, so the scene must put them somewhere first.
    /// </summary>
    /// <returns>Null if the scene hasn't put the person anywhere. That is reported as a mistake.</returns>
    Vector3? FindCurrentPlace(Line line, MapElement element)
    {
        if (!CheckHasPlace(line, element)) return null;
        return currentPlaces.TryGetValue(element, out var place) ? place : element.Place;
    }

    /// <summary>Reports a mistake if this scene hasn't put a person anywhere yet.</summary>
    /// <returns>True if there is no mistake. Things always have a place.</returns>
    bool CheckHasPlace(Line line, MapElement element)
    {
        if (!element.IsPerson || currentPlaces.ContainsKey(element)) return true;
        AddMistake(line, $"this scene has not put '{element.Name}' anywhere yet, and tasks come in any order: 'put' them first");
        return false;
    }

    /// <summary>Whether a place is seen to the left of another one.</summary>
    static bool IsLeftOf(Vector3 place, Vector3 other) => place.X - place.Y < other.X - other.Y;

    /// <summary>Reads the option <c>face=</c>, which says in which direction somebody looks.</summary>
    /// <param name="place">Where the person or thing will stand.</param>
    /// <param name="isLeftByDefault">The direction of a person if the line has no such option. Things then keep theirs.</param>
    /// <returns>True for left, null to keep the present direction.</returns>
    bool? ReadFacing(Line line, MapElement element, Vector3 place, bool isLeftByDefault)
    {
        string? facing = line.Option("face");
        switch (facing)
        {
            case null:
                return element.IsPerson ? isLeftByDefault : null;
            case "left":
                return true;
            case "right":
                return false;
            case "keep":
                // In previews and strolls, the game needs a direction for every movement.
                if (task.IsPreviewOrStroll) AddMistake(line, "a preview or a stroll can't keep a facing: say which");
                CheckHasPlace(line, element);  // before a person is put somewhere, they have no direction to keep
                return null;
            default:
                var target = FindPlace(line, facing);
                return target == null ? null : IsLeftOf(target.Value, place);
        }
    }

    /// <summary>Lets a person or thing walk, turn, or suddenly stand somewhere else.</summary>
    /// <param name="toLeft">True to turn left, false to turn right, null to keep the direction.</param>
    /// <returns>The movement as the game reads it.</returns>
    JsonObject AddMove(Cue cue, bool? toLeft)
    {
        var element = cue.Element!;
        if (element.Pace == 0) element.Pace = MapElement.ThingPace;  // without a pace, it couldn't move
        bool lookedLeft = looksLeft.GetValueOrDefault(element, element.Looks[0].Flip);  // a flipped picture looks left
        bool endsLeft = toLeft ?? lookedLeft;
        currentPlaces[element] = cue.To;
        looksLeft[element] = endsLeft;
        var move = new JsonObject
        {
            ["EntityConfig"] = element.Name,
            ["CharacterEndPos"] = StepDraft.ToJson(MapSpace.ToWorld(cue.To)),
            ["CharacterMoveDelay"] = cue.Delay,
            ["IgnoreRotation"] = toLeft == null,
            ["CharacterEndRotaion"] = Rotation(endsLeft),  // the game spells it so
        };
        step.AddToList("CharacterMoveInfos", move);
        step.Cues.Add(cue);
        if (cue.Kind == CueKind.Walk) AddStartOfWalk(move, cue, lookedLeft);
        return move;
    }

    /// <summary>Adds to a movement what only a walk has: where it starts, and how long it takes.</summary>
    void AddStartOfWalk(JsonObject move, Cue walk, bool lookedLeft)
    {
        move["HasStartPos"] = true;
        move["CharacterStartPos"] = StepDraft.ToJson(MapSpace.ToWorld(walk.From));
        // People turn to where they go. Things keep their direction.
        bool startsLeft = walk.Element!.IsPerson ? IsLeftOf(walk.To, walk.From) : lookedLeft;
        move["CharacterStartRotaion"] = Rotation(startsLeft);  // the game spells it so
        step.ExtendTo(walk.Delay + WalkSeconds(walk));
    }

    static JsonObject Rotation(bool isLeft) => StepDraft.ToJson(isLeft ? MapSpace.FacingLeft : MapSpace.FacingRight);
    static float WalkSeconds(Cue walk) => Vector3.Distance(MapSpace.ToWorld(walk.From), MapSpace.ToWorld(walk.To)) / walk.Element!.Pace;

    /// <summary>Lets a person or thing stand at a place at once, for a line like <c>put toranj gate-left</c>.</summary>
    void Put(Line line, float delay)
    {
        bool ignoresObstacles = TakeFlag(line, "through");
        if (!CheckArgumentCount(line, 2, example: "put toranj gate-left")) return;
        var place = script.RequirePlace(line, line.Word(2));
        if (place == null) return;
        var (placeMap, tile) = place.Value;

        var person = script.Cast.GetValueOrDefault(line.Word(1));
        var element = person != null ? person.ElementOn(placeMap, script) : FindElement(line, line.Word(1));
        if (element == null) return;
        // People can be on both maps, but each thing belongs to one map.
        if (element.Map != placeMap) AddMistake(line, $"'{element.Name}' belongs to the other map");
        var cue = new Cue(line, CueKind.Put, element, delay) { To = tile, IgnoresObstacles = ignoresObstacles };
        AddMove(cue, ReadFacing(line, element, tile, isLeftByDefault: false));
    }

    /// <summary>Lets somebody look to the other side, or to the one that the option <c>face=</c> says.</summary>
    void Turn(Line line, float delay)
    {
        if (!CheckArgumentCount(line, 1, example: "turn toranj face=left")) return;
        var element = FindElement(line, line.Word(1));
        if (element == null) return;
        var place = FindCurrentPlace(line, element);
        if (place == null) return;
        var cue = new Cue(line, CueKind.Turn, element, delay) { From = place.Value, To = place.Value };
        bool looksRight = !looksLeft.GetValueOrDefault(element);
        AddMove(cue, ReadFacing(line, element, place.Value, isLeftByDefault: looksRight));
    }

    /// <summary>Lets a person or thing move to a place, for a line like <c>walk toranj gate-left</c>.</summary>
    void Walk(Line line, float delay)
    {
        const float MaxWalkSeconds = 4;
        bool ignoresObstacles = TakeFlag(line, "through"), cameraFollows = TakeFlag(line, "follow");
        string? start = line.Option("from"), walkAnimation = line.Option("as");
        if (!CheckArgumentCount(line, 2, example: "walk toranj gate-left")) return;
        var element = FindElement(line, line.Word(1));
        if (element == null) return;
        if (FindPlace(line, line.Word(2)) is not { } to) return;
        var startPlace = start == null ? FindCurrentPlace(line, element) : FindPlace(line, start);
        if (startPlace is not { } from) return;

        var walk = new Cue(line, CueKind.Walk, element, delay)
        {
            From = from, To = to, IgnoresObstacles = ignoresObstacles, HasOwnStart = start != null,
        };
        bool walksLeft = IsLeftOf(to, from);
        bool? facesLeft = ReadFacing(line, element, to, isLeftByDefault: walksLeft);
        var move = AddMove(walk, facesLeft);
        if (WalkSeconds(walk) > MaxWalkSeconds)
            AddMistake(line, $"this walk takes {WalkSeconds(walk):0.0} s: keep it under {MaxWalkSeconds}, or cut");
        var animation = walkAnimation == null ? null : FindAnimation(line, element.Looks[0].File, walkAnimation);
        if (animation != null)
        {
            move["overrideWalkAnimation"] = true;
            move["overrideAnimationName"] = animation.Value.Name;
        }
        if (!cameraFollows) return;
        move["CharacterCameraFollow"] = true;
        shot = new(to, shot?.Size ?? UsualViewSize);  // later checks must know what the camera shows after the walk
    }

    /// <summary>
    /// Plays an animation of a person or thing, for a line like <c>act toranj happy</c>. With <c>then=</c>, another one follows.
    /// </summary>
    void Act(Line line, float delay)
    {
        string? nextName = line.Option("then");
        float time = SecondsOption(line, "time", 0);
        if (!CheckArgumentCount(line, 2, example: "act toranj happy")) return;
        var element = FindElement(line, line.Word(1));
        if (element == null) return;
        if (!CheckHasPlace(line, element)) return;
        string puppet = element.Looks[0].File;
        if (FindAnimation(line, puppet, line.Word(2)) is not { } animation) return;

        var act = AddAnimation(element, animation.Name, delay, time > 0 ? time : animation.Seconds);
        step.Cues.Add(new(line, CueKind.Act, element, delay));
        var nextAnimation = nextName == null ? null : FindAnimation(line, puppet, nextName);
        if (nextAnimation != null)
        {
            act["HasFinishedAnimation"] = true;  // another animation follows when this one has finished
            act["CharacterFinishedAnimationV2"] = nextAnimation.Value.Name;
        }
    }

    /// <returns>The animation as the game reads it.</returns>
    JsonObject AddAnimation(MapElement element, string animation, float delay, float seconds)
    {
        var act = new JsonObject
        {
            ["MapElementConfig"] = element.Name, ["CharacterAnimationV2"] = animation,
            ["CharacterAnimationDelay"] = delay, ["AnimationRealDuration"] = seconds,
        };
        step.AddToList("CharacterAnimationInfos", act);
        step.ExtendTo(delay + seconds);
        return act;
    }

    /// <summary>
    /// Plays the idle animation of everybody who was put somewhere in this step, unless they act at once. Another scene may have left them
    /// in another pose: the cat asleep, for example.
    /// </summary>
    void StartIdleAnimations()
    {
        foreach (var put in step.Cues.Where(cue => cue is { Kind: CueKind.Put, Element.IsPerson: true }))
        {
            var person = put.Element!;
            bool actsAtOnce = step.Cues.Exists(cue => cue.Kind == CueKind.Act && cue.Element == person && cue.Delay <= put.Delay);
            if (actsAtOnce) continue;
            // The idle animation is a puppet's first one. It goes on until another one begins, so it needs no length.
            string idleName = script.Art.AnimationsOf(person.Looks[0].File)?.FirstOrDefault().Name ?? "";
            AddAnimation(person, idleName, put.Delay, seconds: 0);
        }
    }

    /// <summary>
    /// Sends people home at the end of the scene if they may go for a walk afterwards. Such walks through the town begin at home.
    /// </summary>
    void SendHome()
    {
        var leaving = script.Cast.Values.Where(person => MayWalkAfterwards(person) && IsAway(person)).ToList();
        if (leaving.Count == 0) return;

        bool isScreenDark = darkThatStays != null;
        bool isTownVisible = !isScreenDark && mapNumber == Script.Town;
        if (isTownVisible) WalkOff(leaving);  // the player sees them leave and fade out
        PutAtHome(leaving, haveFadedOut: isTownVisible);
    }

    /// <summary>Whether the person may go for a walk through the town when the scene has ended.</summary>
    bool MayWalkAfterwards(Person person)
    {
        int lastDayOfScene = task.Day?.Number ?? script.Days.Count;  // a scene without a day can be played on any day, even the last
        return person.FirstDayWithWalks <= lastDayOfScene;
    }

    /// <summary>Whether the scene leaves the person in view, and not at home.</summary>
    bool IsAway(Person person)
    {
        if (!currentPlaces.TryGetValue(person.Element, out var place) || place == person.Home) return false;
        var cuesOfScene = steps.SelectMany(earlier => earlier.Cues.OrderBy(cue => cue.Delay));
        var lastCue = cuesOfScene.LastOrDefault(cue =>
            cue.Element == person.Element && (cue.IsMovement || cue.Kind is CueKind.Show or CueKind.Hide));
        return lastCue?.Kind != CueKind.Hide;
    }

    /// <summary>
    /// Adds a step in which people take their first steps towards home and fade out. They may walk through things, because the way is so
    /// short.
    /// </summary>
    void WalkOff(List<Person> leaving)
    {
        const float Duration = .75f, FadeDelay = .5f;
        var lastScriptLine = step.Line;
        AddStep(lastScriptLine);
        foreach (var person in leaving)
        {
            var element = person.Element;
            var from = currentPlaces[element];
            var wayHome = (person.Home!.Value - from) with { Z = 0 };
            float distance = Math.Min(element.Pace * Duration, wayHome.Length());
            var to = from + Vector3.Normalize(wayHome) * distance;
            var walk = new Cue(lastScriptLine, CueKind.Walk, element) { From = from, To = to, IgnoresObstacles = true };
            AddMove(walk, toLeft: IsLeftOf(to, from));
            ShowOrHide(lastScriptLine, element, FadeDelay, shows: false);
        }
    }

    /// <summary>Adds a step in which people suddenly stand at their homes.</summary>
    /// <param name="haveFadedOut">True if they have just faded out. They then stay hidden for about as long as the way home takes.</param>
    void PutAtHome(List<Person> people, bool haveFadedOut)
    {
        const float MaxHiddenSeconds = 3;
        var lastScriptLine = step.Line;
        AddStep(lastScriptLine);  // the new step has no line of its own in the script
        foreach (var person in people)
        {
            var element = person.Element;
            var cue = new Cue(lastScriptLine, CueKind.Put, element) { From = currentPlaces[element], To = person.Home!.Value };
            var move = AddMove(cue, toLeft: IsLeftOf(Vector3.Zero, cue.To));  // at home, they look towards tile (0, 0)
            if (haveFadedOut) move["SeenAfter"] = Math.Min(WalkSeconds(cue), MaxHiddenSeconds);
        }
        StartIdleAnimations();
    }
}
