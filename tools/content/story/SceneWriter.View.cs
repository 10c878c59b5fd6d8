using System.Numerics;
using System.Text.Json.Nodes;
using Wemble.Host;

namespace Wemble.ContentBuilder;

// The camera, the dark and the close-ups.
sealed partial class SceneWriter
{
    const float SmallestSize = 1, LargestSize = 12, UsualSize = 4.4f, GlideSeconds = 1.5f, FadeSeconds = 1.2f;

    Shot? shot;
    Line? picture, staysDark;

    /// <summary>From the start of this step's dark.</summary>
    float UntilBlack => (bool?)beat.Fields["DarkScreenFadeIn"] == true ? FadeSeconds : 0;

    float Size(Line line, string word) => word switch { "insert" => 2.4f, "close" => 3, "near" => 3.6f, "mid" => UsualSize, "far" => 7, _ => (float)line.ParseNumber(word, context, SmallestSize, LargestSize) };

    static JsonObject Over(Vector3 tile) => Beat.Vector(MapSpace.CameraOver(MapSpace.ToWorld(tile)));

    string EaseOf(Line line) =>
        line.Option("ease") is { } ease && line.CheckName(context, "ease", ease, Enum.GetNames<Ease>()) ? ease : nameof(Ease.InOutSine);

    bool Aim(Line line, float at)
    {
        if (!Once(line, "camera") || Place(line, line.Word(1)) is not { } place) return false;
        beat.Set(("HasCameraMove", true), ("CameraEndPos", Over(place)), ("CameraMoveDelay", at));
        shot = new(place, shot?.Size ?? UsualSize);
        return true;
    }

    void Glide(Line line, float at)
    {
        float seconds = Seconds(line, "time", GlideSeconds);
        if (!Aim(line, at)) return;
        beat.Set(("CameraMoveHasAnimation", true), ("CameraMoveDuration", seconds), ("CameraMoveEaseType", EaseOf(line)));
        if (line.Option("from") is { } from && Place(line, from) is { } start) beat.Set(("HasStartPos", true), ("CameraStartPos", Over(start)));
        if (line.Words.Count > 2) Resize(line, line.Word(2), at, seconds);
        beat.LastsTo(at + seconds);
    }

    void Cut(Line line, float at)
    {
        if (!Aim(line, at)) return;
        if (line.Words.Count > 2) Resize(line, line.Word(2), at, 0);
        if (at > 0) Hold(at);
    }

    void Zoom(Line line, float at) => Resize(line, line.Word(1), at, Seconds(line, "time", GlideSeconds));

    void Resize(Line line, string word, float at, float seconds)
    {
        if (!Once(line, "zoom")) return;
        float size = Size(line, word);
        beat.Set(("HasCameraZoom", true), ("CameraEndSize", size), ("CameraSizeDelay", at));
        shot = shot is { } before ? before with { Size = size } : null;
        if (seconds <= 0) return;
        beat.Set(("CameraSizeHasAnimation", true), ("CameraSizeDuration", seconds), ("CameraSizeEaseType", EaseOf(line)));
        if (line.Option("from-size") is { } from) beat.Set(("HasCameraSrartSize", true), ("CameraStartSize", Size(line, from)));
        beat.LastsTo(at + seconds);
    }

    void Dark(Line line, float at)
    {
        bool isSudden = Flag(line, "sudden"), stays = Flag(line, "stays");
        float seconds = Seconds(line, "time", 1);
        if (!Once(line, "dark")) return;
        beat.Set(("HasDarkScreenAnimation", true), ("DarkScreenTime", seconds), ("DarkScreenDelay", at),
            ("DarkScreenFadeIn", !isSudden), ("DarkScreenDisableFadeOut", stays));
        if ((line.Words.Count > 1 || line.Options.ContainsKey("term")) && Words(line, 1, LongestLine) is { } words) beat.Set(("DarkScreenText", words.Key));
        beat.LastsTo(at + UntilBlack + seconds + (stays ? 0 : FadeSeconds));
        (staysDark, beat.IsCovered) = (stays ? line : null, stays);
    }

    void Picture(Line line, float at)
    {
        bool isStill = Flag(line, "still"), endsWithLine = line.Option("then") == "off";
        if (!Once(line, "picture") || !HasWords(line, 1, "picture close-boots")) return;
        if (line.Word(1) != "off" && line.CheckName(context, "picture", line.Word(1), script.Shelf.Pictures))
        {
            beat.Set(("hasCutSceneFadeIn", true), ("hasCutSceneZoomIn", !isStill));
            picture = line;
        }
        if (endsWithLine || line.Word(1) == "off") EndPicture(line);
        else beat.Set(("hasCutSceneImage", true), ("cutSceneImage", line.Word(1)));
    }

    void EndPicture(Line line)
    {
        if (picture == null) Wrong(line, "no picture shows here that could end");
        beat.Set(("hasCutSceneImage", true), ("cutSceneImage", picture?.Word(1)), ("hasCutSceneFadeOut", true));
        picture = null;
    }
}
