using System.Text.Json.Serialization;

namespace Wemble.Meta;

/// <summary>How the story's people stand in the panel, and what the story's tools know of them: content/data/TaskEditorParameter.json.</summary>
public sealed class TaskEditorParameter
{
    /// <summary>For an editor's windows and camera; the game reads none of them.</summary>
    public float WindowMinWidth = 1100, WindowMinHeight = 600, WindowMaxWidth = 2500, WindowMaxHeight = 2000, CameraMinSize = 3.6f, CameraMaxSize = 6.88f, DayListWidth;

    /// <summary>The builder takes them from the cast's puppets.</summary>
    [JsonIgnore] public List<CharacterAnimationList> CharacterAnimationLists => Run.Current.Get<Assets>().Load<List<CharacterAnimationList>>("story/cast") ?? [];

    /// <summary>Who is seen in the panel has the same puppet there.</summary>
    [JsonIgnore] public List<CharacterAnimationList> DialogAnimationLists => CharacterAnimationLists.FindAll(list => Of(list.CharactersEnum)?.CharImage != null);

    public List<DialogConfig> DialogConfigs = [];

    /// <summary>Close-ups that come with a flash instead of a fade.</summary>
    public List<string> Photographs = [];

    public static TaskEditorParameter Current => Run.Current.Get<Assets>().Load<TaskEditorParameter>("data/TaskEditorParameter")!;

    public DialogConfig? Of(CharactersEnum character) => DialogConfigs.Find(config => config.Name == character);
}

/// <param name="Element">As the script and the map call them.</param>
public sealed record CharacterAnimationList(CharactersEnum CharactersEnum, string Element, List<string> CharacterAnimations, float DefaultMoveSpeed, float DefaultAnimationSpeed);

public sealed class DialogConfig
{
    public CharactersEnum Name;

    /// <summary>A puppet; null: only a voice.</summary>
    public string? CharImage;
    public string Skin = "";

    /// <summary>A term; null: nameless.</summary>
    public string? CharName;

    /// <summary>While speaking, and while listening.</summary>
    public float maxScale = 1, minScale = 1;

    /// <summary>Pixels that the feet lie below the screen's edge, and that a long body stands further out.</summary>
    public float Sink, Outward;
}
