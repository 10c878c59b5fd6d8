using System.Numerics;
using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>One step of a level's lesson: what Toranj says, what is highlighted, and what the player can tap.</summary>
public sealed class CoreTutorialStep
{
    [JsonPropertyName("d")] public string? Description { get; set; }
    [JsonPropertyName("si")] public string? StepId { get; set; }
    [JsonPropertyName("sn")] public string? StepName { get; set; }
    [JsonPropertyName("hd")] public bool HasDialog { get; set; }

    /// <summary>The Persian text itself, or the name of a localization term.</summary>
    [JsonPropertyName("dt")] public string? DialogText { get; set; }
    [JsonPropertyName("dtEn")] public string? DialogTextEn { get; set; }
    [JsonPropertyName("hdb")] public bool HasDialogButton { get; set; }
    [JsonPropertyName("dbt")] public string? DialogButtonText { get; set; }
    [JsonPropertyName("dp")] public Vector2 DialogPos { get; set; }
    [JsonPropertyName("dap")] public DialogAnchorType DialogAnchorPos { get; set; }
    [JsonPropertyName("ha")] public bool HasArrow { get; set; }
    [JsonPropertyName("ap")] public Vector2 ArrowPos { get; set; }
    [JsonPropertyName("ar")] public Vector3 ArrowRotation { get; set; }

    /// <summary>Whether the player can't use tools or open the settings during this step.</summary>
    [JsonPropertyName("ibd")] public bool IsBoosterDisable { get; set; }

    /// <summary>Whether the player can tap only the highlighted cells during this step.</summary>
    [JsonPropertyName("idc")] public bool IsDisableCell { get; set; }

    /// <summary>Whether the player can use the trowel in this step, even without having one. The next two: the other tools.</summary>
    [JsonPropertyName("itf")] public bool IsTrowelSelectFree { get; set; }
    [JsonPropertyName("irf")] public bool IsRakeSelectFree { get; set; }
    [JsonPropertyName("iwf")] public bool IsWaterPipeSelectFree { get; set; }
    [JsonPropertyName("thc")] public List<TutorialHighlighCell> TutorialHighlightedCell { get; set; } = [];
    [JsonPropertyName("chi")] public List<CoreHighlightItems>? ObjectToHighlight { get; set; }
}
