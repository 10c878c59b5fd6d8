using System.Numerics;
using System.Text.Json.Nodes;
using Wemble.Host;

namespace Wemble.ContentBuilder;

// What the player sees: the camera, the dark screen and the close-up pictures.
sealed partial class SceneWriter
{
    const float MinViewSize = 1, MaxViewSize = 12, UsualViewSize = 4.4f;  // half the height of what the camera shows
    const float GlideSeconds = 1.5f, FadeSeconds = 1.2f;

    /// <summary>What the camera shows now. Null if the scene hasn't moved it yet.</summary>
    Shot? shot;

    /// <summary>The line that shows the present close-up picture. Null if there is none.</summary>
    Line? shownPicture;

    /// <summary>The line that has darkened the screen until the next <c>dark</c>. Null if the screen isn't dark.</summary>
    Line? darkThatStays;

    /// <summary>How long the screen takes to get black after a <c>dark</c> has begun. 0 if it is sudden.</summary>
    float SecondsUntilBlack => (bool?)step.Fields["DarkScreenFadeIn"] == true ? FadeSeconds : 0;

    /// <summary>Reads how much of the map the camera shows, from a name or a number.</summary>
    /// <returns>Half the height of the view.</returns>
    float ReadViewSize(Line line, string word) => word switch
    {
        "insert" => 2.4f,
        "close" => 3,
        "near" => 3.6f,
        "mid" => UsualViewSize,
        "far" => 7,
        _ => (float)line.ParseNumber(word, context, MinViewSize, MaxViewSize),
    };

    static JsonObject CameraPosition(Vector3 tile) => StepDraft.ToJson(MapSpace.CameraOver(MapSpace.ToWorld(tile)));

    string ReadEase(Line line)
    {
        string? ease = line.Option("ease");
        bool isKnown = ease != null && line.CheckName(context, "ease", ease, Enum.GetNames<Ease>());
        return isKnown ? ease! : nameof(Ease.InOutSine);
    }

    /// <summary>Moves the camera to the line's place. It jumps there, unless <see cref="Glide"/> adds an animation.</summary>
    /// <returns>False if there is no such place, or the step has moved the camera already.</returns>
    bool MoveCamera(Line line, float delay)
    {
        if (!TryAddPart(line, "camera")) return false;
        if (FindPlace(line, line.Word(1)) is not { } place) return false;
        step.Set(("HasCameraMove", true), ("CameraEndPos", CameraPosition(place)), ("CameraMoveDelay", delay));
        shot = new(place, shot?.Size ?? UsualViewSize);
        return true;
    }

    /// <summary>Moves the camera smoothly to a place. A size after the place also changes how much of the map it shows.</summary>
    void Glide(Line line, float delay)
    {
        float seconds = SecondsOption(line, "time", GlideSeconds);
        if (!MoveCamera(line, delay)) return;
        step.Set(("CameraMoveHasAnimation", true), ("CameraMoveDuration", seconds), ("CameraMoveEaseType", ReadEase(line)));
        string? startName = line.Option("from");
        var start = startName == null ? null : FindPlace(line, startName);
        if (start != null) step.Set(("HasStartPos", true), ("CameraStartPos", CameraPosition(start.Value)));
        if (line.Words.Count > 2) Resize(line, line.Word(2), delay, seconds);
        step.ExtendTo(delay + seconds);
    }

    /// <summary>Lets the camera jump to a place. A size after the place also changes how much of the map it shows.</summary>
    void Cut(Line line, float delay)
    {
        if (!MoveCamera(line, delay)) return;
        if (line.Words.Count > 2) Resize(line, line.Word(2), delay, 0);
        if (delay > 0) HoldStep(delay);  // the game itself doesn't wait for a jump of the camera
    }

    void Zoom(Line line, float delay) => Resize(line, line.Word(1), delay, SecondsOption(line, "time", GlideSeconds));

    /// <summary>Lets the camera show more or less of the map.</summary>
    /// <param name="seconds">How long the view takes to change its size. 0: it changes at once.</param>
    void Resize(Line line, string sizeWord, float delay, float seconds)
    {
        if (!TryAddPart(line, "zoom")) return;
        float size = ReadViewSize(line, sizeWord);
        step.Set(("HasCameraZoom", true), ("CameraEndSize", size), ("CameraSizeDelay", delay));
        if (shot != null) shot = shot.Value with { Size = size };  // later checks must know what the camera shows
        if (seconds <= 0) return;
        step.Set(("CameraSizeHasAnimation", true), ("CameraSizeDuration", seconds), ("CameraSizeEaseType", ReadEase(line)));
        string? startSize = line.Option("from-size");
        // "Srart" is the game's spelling.
        if (startSize != null) step.Set(("HasCameraSrartSize", true), ("CameraStartSize", ReadViewSize(line, startSize)));
        step.ExtendTo(delay + seconds);
    }

    /// <summary>Fades the screen to black and back, perhaps with a text.</summary>
    void Dark(Line line, float delay)
    {
        bool isSudden = TakeFlag(line, "sudden"), stays = TakeFlag(line, "stays");
        float blackSeconds = SecondsOption(line, "time", 1);
        if (!TryAddPart(line, "dark")) return;
        step.Set(
            ("HasDarkScreenAnimation", true), ("DarkScreenTime", blackSeconds), ("DarkScreenDelay", delay),
            ("DarkScreenFadeIn", !isSudden), ("DarkScreenDisableFadeOut", stays));
        bool hasText = line.Words.Count > 1 || line.Options.ContainsKey("term");
        var text = hasText ? ReadText(line, firstWord: 1, MaxLineLength) : null;
        if (text != null) step.Set(("DarkScreenText", text.Value.Key));
        float fadeToBlackSeconds = isSudden ? 0 : FadeSeconds;
        float fadeBackSeconds = stays ? 0 : FadeSeconds;
        step.ExtendTo(delay + fadeToBlackSeconds + blackSeconds + fadeBackSeconds);
        darkThatStays = stays ? line : null;  // if the dark stays, the next steps are dark too
        step.IsTownHidden = stays;
    }

    /// <summary>Shows a close-up picture. The line <c>picture off</c> ends it after the dialogue of its step.</summary>
    void Picture(Line line)
    {
        bool isStill = TakeFlag(line, "still");
        bool endsAfterDialogue = line.Option("then") == "off";
        if (!TryAddPart(line, "picture")) return;
        if (!CheckArgumentCount(line, 1, example: "picture close-boots")) return;
        string name = line.Word(1);
        if (name == "off")
        {
            EndCloseUpAfterDialogue(line);
            return;
        }
        step.Set(("hasCutSceneFadeIn", true), ("hasCutSceneZoomIn", !isStill), ("hasCutSceneImage", true), ("cutSceneImage", name));
        bool pictureExists = line.CheckName(context, "picture", name, script.Art.Pictures);
        if (pictureExists) shownPicture = line;
        if (endsAfterDialogue) EndCloseUpAfterDialogue(line);
    }

    /// <summary>Lets the close-up picture fade out after the dialogue of this step, or at once if nobody speaks in it.</summary>
    void EndCloseUpAfterDialogue(Line line)
    {
        if (shownPicture == null) AddMistake(line, "no picture shows here that could end");
        step.Set(("hasCutSceneImage", true), ("cutSceneImage", shownPicture?.Word(1)), ("hasCutSceneFadeOut", true));
        shownPicture = null;
    }
}
