using System.Text.Json.Serialization;

namespace Wemble.Meta;

/// <summary>
/// How the story's characters look in the dialogue, and which animations the story's tools offer for them. The file is
/// content/data/TaskEditorParameter.json.
/// </summary>
public sealed class TaskEditorParameter
{
    public List<DialogConfig> DialogConfigs = [];

    /// <summary>The windows and the camera of an editor. The game itself doesn't use these values.</summary>
    public float WindowMinWidth = 1100, WindowMinHeight = 600, WindowMaxWidth = 2500, WindowMaxHeight = 2000;
    public float CameraMinSize = 3.6f, CameraMaxSize = 6.88f, DayListWidth;

    public static TaskEditorParameter Current => Run.Current.Get<Assets>().Load<TaskEditorParameter>("data/TaskEditorParameter")!;

    public DialogConfig? Of(CharactersEnum character) => DialogConfigs.Find(config => config.Name == character);

    /// <summary>The animations of each character. The content builder reads them from the characters' puppets.</summary>
    [JsonIgnore]
    public List<CharacterAnimationList> CharacterAnimationLists =>
        Run.Current.Get<Assets>().Load<List<CharacterAnimationList>>("story/cast") ?? [];

    /// <summary>
    /// The animations of the characters that are visible in the dialogue. They have the same puppets there as in the town.
    /// </summary>
    [JsonIgnore]
    public List<CharacterAnimationList> DialogAnimationLists =>
        CharacterAnimationLists.FindAll(list => Of(list.CharactersEnum)?.CharImage != null);
}

/// <param name="Element">The character's name in the story's scripts and on the map.</param>
public sealed record CharacterAnimationList(
    CharactersEnum CharactersEnum, string Element, List<string> CharacterAnimations, float DefaultMoveSpeed, float DefaultAnimationSpeed);

/// <summary>How one character looks in the dialogue.</summary>
public sealed class DialogConfig
{
    public CharactersEnum Name;

    /// <summary>The name of the character's puppet. If null, the character speaks but isn't visible.</summary>
    public string? CharImage;
    public string Skin = "";

    /// <summary>The term of the character's name. If null, no name is shown.</summary>
    public string? CharName;

    /// <summary>The scale while the character speaks, and while it listens.</summary>
    public float maxScale = 1, minScale = 1;

    /// <summary>
    /// How many pixels the feet are below the lower edge of the screen, and how many pixels a long body is moved away from the middle.
    /// </summary>
    public float Sink, Outward;
}
