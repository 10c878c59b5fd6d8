using System.Text.Json.Serialization;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// One cell of a level file. Its position follows from its place in the rows. <see cref="X"/> and <see cref="Y"/> are only for people who
/// read the file.
/// </summary>
public sealed class GridCellModel
{
    [JsonPropertyName("x")] public int X { get; set; }
    [JsonPropertyName("y")] public int Y { get; set; }

    /// <summary>False if the board has a hole here.</summary>
    [JsonPropertyName("hc")] public bool HasContent { get; set; }
    [JsonPropertyName("c")] public ContentType Content { get; set; }
    [JsonPropertyName("cc")] public ContentColor ContentColor { get; set; }
    [JsonPropertyName("ct")] public CoverType CoverType { get; set; }
    [JsonPropertyName("cl")] public int CotentLayer { get; set; } = 1;
    [JsonPropertyName("cvl")] public int CoverLayer { get; set; } = 1;
    [JsonPropertyName("is")] public bool IsSpawner { get; set; }
    [JsonPropertyName("hcs")] public bool HasCustomSpawnData { get; set; }
    [JsonPropertyName("csi")] public List<SpawnItemModel>? SpawnItemModels { get; set; }

    /// <summary>The item that is shown above the spawner, if <see cref="HasSpawnHint"/> is true.</summary>
    [JsonPropertyName("sht")] public SpawnType SpawnHintType { get; set; }
    [JsonPropertyName("hsh")] public bool HasSpawnHint { get; set; }

    /// <summary>Whether watermelons leave the board here.</summary>
    [JsonPropertyName("ie")] public bool IsExitPoint { get; set; }

    /// <summary>Whether this cell describes a large item, which also covers other cells.</summary>
    [JsonPropertyName("ibt")] public bool IsBaseTile { get; set; }

    /// <summary>Whether a large item covers this cell, and is described by the cell at the two coordinates below.</summary>
    [JsonPropertyName("hbt")] public bool HasBaseTile { get; set; }
    [JsonPropertyName("bx")] public int BaseTileX { get; set; }
    [JsonPropertyName("by")] public int BaseTileY { get; set; }

    /// <summary>The colours of the balls in a basket of yarn.</summary>
    [JsonPropertyName("ContentColors")] public List<ContentColor> ContentColors { get; set; } = [];

    /// <summary>Whether the cell belongs to a group. All cells of a group start with the same random item.</summary>
    [JsonPropertyName("hg")] public bool HasGroupId { get; set; }
    [JsonPropertyName("gi")] public int GroupId { get; set; }

    /// <summary>Whether this cell has a portal. Items that fall into it come back in the cell at the two coordinates below.</summary>
    [JsonPropertyName("ip")] public bool IsPortalExitPoint { get; set; }
    [JsonPropertyName("px")] public int PortalEntryPointX { get; set; }
    [JsonPropertyName("py")] public int PortalEntryPointY { get; set; }

    /// <summary>Whether the content is a bottle of soft drink. The four members below describe it.</summary>
    [JsonPropertyName("IsTwoBaseTile")] public bool IsTwoBaseTile { get; set; }
    [JsonPropertyName("Direction")] public SoftDrinkDirection Direction { get; set; }
    [JsonPropertyName("CollecteItemType")] public ItemType CollecteItemType { get; set; } = ItemType.SolidColorYellow;
    [JsonPropertyName("TotalItemCount")] public int TotalItemCount { get; set; }
    [JsonPropertyName("ItemOrder")] public int ItemOrder { get; set; }
}
