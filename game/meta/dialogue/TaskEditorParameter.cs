using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>How the story's people stand in the panel: content/data/TaskEditorParameter.json.</summary>
public sealed class TaskEditorParameter
{
    public List<DialogConfig> DialogConfigs = [];

    /// <summary>Close-ups that come with a flash instead of a fade.</summary>
    public List<string> Photographs = [];

    public static TaskEditorParameter Current => Run.Current.Get<Assets>().Load<TaskEditorParameter>("data/TaskEditorParameter")!;

    public DialogConfig? Of(CharactersEnum character) => DialogConfigs.Find(config => config.Name == character);
}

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
