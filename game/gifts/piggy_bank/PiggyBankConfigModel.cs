using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>One size of the piggy bank. In names it is called a step. The JSON names are those of the server.</summary>
public sealed class PiggyBankConfigModel
{
    /// <summary>From this number of coins on, the piggy bank can be bought, and its countdown runs.</summary>
    [JsonPropertyName("mc")] public int MidCoin { get; set; }

    /// <summary>The number of coins in a full piggy bank.</summary>
    [JsonPropertyName("fc")] public int FullCoin { get; set; }

    /// <summary>How many levels the player must win to fill the piggy bank.</summary>
    [JsonPropertyName("lc")] public int LevelCountMustPass { get; set; }

    /// <summary>The price in toman.</summary>
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("sku")] public string MarketSku { get; set; } = "";

    /// <summary>This purchase raises the player's buyer tier to at least this number. The offers depend on the tier.</summary>
    [JsonPropertyName("item_number")] public int ItemNumber { get; set; }
    [JsonPropertyName("ant")] public string AnalyticsType { get; set; } = "";
    [JsonPropertyName("ak")] public string AdjustKey { get; set; } = "";
    [JsonPropertyName("aks")] public string AdjustKeySecond { get; set; } = "";

    [JsonIgnore] public int CoinsPerWin => LevelCountMustPass == 0 ? 0 : FullCoin / LevelCountMustPass;
}

/// <summary>The sizes of the piggy bank. They are read from content/data/PiggyBank.</summary>
public sealed class PiggyBankConfig
{
    sealed record Remote([property: JsonRequired] PiggyBankConfigModel[]? config);

    /// <summary>Used if <see cref="CurrentSteps"/> returns no sizes.</summary>
    public required PiggyBankConfigModel Default { get; set; }

    /// <summary>The sizes, from the first to the last.</summary>
    public required PiggyBankConfigModel[] Steps { get; set; }

    public static PiggyBankConfig Current => LocalizationUtil.LoadSingleConfig<PiggyBankConfig>("PiggyBank", nameof(PiggyBankConfig))!;

    /// <summary>The sizes that the server has sent. If it has sent none, or they can't be read, the game's own sizes.</summary>
    public PiggyBankConfigModel[] CurrentSteps()
    {
        var entry = ABTestRepository.PiggyBankConfigV2 with
        {
            ParseError = "Piggy Bank AbTest Json Failed To Parse: ", EmptyError = "Piggy Bank AbTest Json Is Null or Empty!",
        };
        return entry.Read<Remote>()?.config ?? Steps;
    }
}
