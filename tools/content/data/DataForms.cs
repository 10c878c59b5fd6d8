using System.Collections.Frozen;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;
using Wemble.AdsAnalytics;
using Wemble.Clan;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Foundation;
using Wemble.Gifts;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Offers;
using Wemble.Online;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Tournaments;
using Wemble.Ui;

namespace Wemble.ContentBuilder;

/// <summary>
/// Knows the class that reads each data file, and checks whether the file fits it. The game would crash with a file that doesn't.
/// </summary>
static partial class DataForms
{
    /// <summary>
    /// The class with which each file of the folder data/ is checked: for most, the game's class that reads it. A name that ends with a
    /// slash stands for all files below that folder.
    /// </summary>
    static readonly FrozenDictionary<string, Type> classes = new Dictionary<string, Type>
    {
        ["AbTest/"] = typeof(AbTestModel),
        ["AbTest/cohortConfigJson"] = typeof(JsonObject),
        ["AbTest/marketConfigJson"] = typeof(JsonObject),
        ["AbTest/AbTestRepo"] = typeof(AbTestableRepository),
        ["AbTestLevelMove/"] = typeof(AbTestLevelMoveConfig),
        ["AdNetworks/AdAccounts"] = typeof(Dictionary<AdvertiseServices, AdAccount>),
        ["AdNetworks/StandIns"] = typeof(Dictionary<AdvertiseServices, StandInSwitches>),
        ["AdService/"] = typeof(AdServiceConfig),
        ["Adjsut/AdjustConfig"] = typeof(AdjustConfig),
        ["AdjustEventConfigs/"] = typeof(AdjustEventConfig),
        ["Advertise/Wemble/DoubleCoin"] = typeof(List<DoubleCoinAdvConfig>),
        ["Advertise/Wemble/ExtraMove"] = typeof(List<ExtraMoveAdvConfig>),
        ["Advertise/Wemble/Heart"] = typeof(List<HeartAdvConfig>),
        ["Advertise/Wemble/LevelStart"] = typeof(List<LevelStartAdvConfig>),
        ["Advertise/Wemble/LuckyClaw"] = typeof(List<LuckyClawAdvConfig>),
        ["Advertise/Wemble/PowerUp"] = typeof(List<PowerupAdvConfig>),
        ["Advertise/Wemble/Task"] = typeof(List<TaskAdvConfig>),
        ["Advertise/Wemble/Tv"] = typeof(List<TvAdvConfig>),
        ["BeginnersLuck/"] = typeof(BeginnersLuckModel),
        ["BuildSettings/"] = typeof(BuildInfo),
        ["Clan/"] = typeof(ClanConfig),
        ["Cohort/Config"] = typeof(CohortJsonConfig),
        ["CoinShop/"] = typeof(List<ShopItemModel>),
        ["CoreGameBackground/"] = typeof(CoreBackgroundConfig),
        ["CurrencyCollectionConfigs/"] = typeof(CurrencyCollectionConfig),
        ["DailyReward/"] = typeof(DailyRewardConfig),
        ["DecorationEvent/"] = typeof(DecorationEventConfig),
        ["DeveloperCodes"] = typeof(DeveloperCodes),
        ["DifficultyConfig"] = typeof(DifficultyConfig),
        ["Downloads/DayAssetRepository"] = typeof(DayAssetRepository),
        ["Downloads/OfflineContentReferenceContainer"] = typeof(OfflineContentReferenceContainer),
        ["Downloads/OfflineLoadRepository"] = typeof(LoadRepository),
        ["Downloads/OnlineLoadRepository"] = typeof(LoadRepository),
        ["EndlessTreasure/"] = typeof(EndlessTreasureModel),
        ["GameEconomyConfig"] = typeof(GameEconomyConfig),
        ["HotStreak/"] = typeof(HotStreakModelV2),
        ["IAPDeterminer/"] = typeof(IAPDeterminerConfig),
        ["Inbox/"] = typeof(InboxConfig),
        ["InordinateExtraMoveConfig"] = typeof(InordinateExtraMoveConfig),
        ["InstaHeart/"] = typeof(InstaHeartConfig),
        ["InterstitialAds/Win/"] = typeof(WinInterstitialAdTotalConfig),
        ["InterstitialRemoval/"] = typeof(InterstitialRemovalTotalConfig),
        ["JWT/ServerBaseURLCreator"] = typeof(ServerBaseURLCreator),
        ["JWT/Statistics/"] = typeof(StatisticsConfig),
        ["JWT/Wemble/"] = typeof(JwtConfigRepository),
        ["LevelEditor/GameLevelController"] = typeof(StandAloneLevel),
        ["LevelRewardConfig"] = typeof(LevelRewardConfig),
        ["LiveOps/BillBoard/BillBoardAssetContainer"] = typeof(BillBoardAssetContainer),
        ["LiveOps/BillBoard/BillBoardLoadConfig"] = typeof(LoadConfig),
        ["LiveOps/LuckyWheel/"] = typeof(LuckyWheelSpriteContainer),
        ["LiveOps/LuckyWheel/LuckyWheelLoadConfig"] = typeof(LoadConfig),
        ["LiveOps/MiniSeasonPass/Definition"] = typeof(MiniSeasonPassDataModel),
        ["LiveOps/MiniSeasonPass/Looks"] = typeof(MiniSeasonPassAssetModel),
        ["LiveOps/MiniSeasonPass/Wemble/LoadConfig"] = typeof(LoadConfig),
        ["LiveOps/ProgressiveOffer/Definition"] = typeof(ProgressiveOfferDataModel),
        ["LiveOps/ProgressiveOffer/Looks"] = typeof(ProgressiveOfferAssetModel),
        ["LiveOps/ProgressiveOffer/Wemble/LoadConfig"] = typeof(LoadConfig),
        ["LoadingCanvas/Wemble/SplashLoadConfig"] = typeof(LoadConfig),
        ["LoadingCanvas/Wemble/SplashSpritesConfig"] = typeof(SplashSpritesConfig),
        ["LoadingSprites"] = typeof(LoadingSpritesModel),
        ["LuckyClaw/"] = typeof(TotalLuckyClawConfig),
        ["LuckyWheel/"] = typeof(LuckyWheelTotalConfig),
        ["MaxHeartConfigs/"] = typeof(MaxHeartsOverlapConfig),
        ["Meta/MetaDataRepository"] = typeof(MetaDataRepository.Settings),
        ["Meta/Wemble/MetaSettingData"] = typeof(MetaSettingData),
        ["Nakama/ServerConfig"] = typeof(NakamaServerConfigModel),
        ["News/NewsIconsData"] = typeof(NewsIconsData),
        ["OldMetaLegacyConfigs/Wemble/ConversionRepository"] = typeof(ConversionRepository),
        ["OldMetaLegacyConfigs/Wemble/DecorationMapItemConversion"] = typeof(DecorationMapItemConversionRepository),
        ["OldMetaLegacyConfigs/Wemble/OldMapItemsClaimInfo"] = typeof(OldEventsMapItemsRepository),
        ["OnlineLevels/ForceDownloadLevelsConfig"] = typeof(ForceDownloadLevelsConfig),
        ["OnlineLevels/LevelLoaderServerConfig"] = typeof(LevelLoaderServerConfig),
        ["OtherGameConfig/"] = typeof(OtherGamesDataRepository),
        ["PaymentConfigs/"] = typeof(PaymentConfig),
        ["PaymentConfigs/ZarinPal/"] = typeof(ZarinPalPaymentConfig),
        ["Pieces"] = typeof(Board.Piece[]),
        ["PiggyBank/"] = typeof(PiggyBankConfig),
        ["PopupPriorites"] = typeof(PopupPrioritesModel),
        ["Profile/"] = typeof(TournamentAvaterConfig),
        ["ProgressiveOffer/ProgressiveOfferModel"] = typeof(ProgressiveOfferModel),
        ["ProgressiveOffer/Wemble/ProgressiveServerConfig"] = typeof(ProgressiveOfferServerConfig),
        ["RandomWonderingBehaviour"] = typeof(List<RandomWonderingBehaviour>),
        ["RocketTournament/"] = typeof(RocketTournamentConfig),
        ["SeasonPass/Looks/"] = typeof(SaesonPassSpriteContainer),
        ["SeasonPass/Seasons"] = typeof(Seasons),
        ["SeasonPass/Wemble/"] = typeof(SeasonPassConfig),
        ["Segments/"] = typeof(TotalSegmentationConfig),
        ["Server/Contests"] = typeof(ServerForms.ContestPlans),
        ["Server/GameServerKeys"] = typeof(ServerForms.GameServerKeys),
        ["Server/GiftCodes"] = typeof(ServerForms.GiftCode[]),
        ["Server/SponsoredOffers"] = typeof(ServerForms.Sponsors),
        ["Server/StartUp"] = typeof(ServerForms.StartUp),
        ["Server/Teams"] = typeof(ServerForms.ResidentTeams),
        ["ServerAddresses"] = typeof(ServerAddresses),
        ["ServerApiKeys/"] = typeof(ServerApiKeysRepository.Keys),
        ["ShopBundlesAndSingles/"] = typeof(ShopItemModel_V2),
        ["SpecialOffers/Models/"] = typeof(SOModel[]),
        ["SpecialOffers/Models/MultipleStep/"] = typeof(MultipleStepCampaign),
        ["SpecialOffers/Models/ProgressiveStartingOffer/"] = typeof(ProgressiveStartingOfferModel),
        ["StartupTasks/"] = typeof(StartupTaskSchedulerConfig),
        ["SubscriptionCard/"] = typeof(SubscriptionConfig),
        ["SunFlowerEvent/EventSunflowerRewardModel"] = typeof(EventSunflowerRewardModel),
        ["SunFlowerEvent/Wemble/"] = typeof(EventSunflowerModel),
        ["TaskEditorParameter"] = typeof(TaskEditorParameter),
        ["Tickets/"] = typeof(RewardAdInfo),
        ["TournamentConfig/Wemble/TournamentConfig"] = typeof(TournamentConfig),
        ["TournamentConfig/Wemble/TournamentServerConfig"] = typeof(TournamentServerConfig),
        ["TrackingEvents"] = typeof(TrackingEvents),
        ["WelcomeBack/"] = typeof(WelcomeBackRewardConfig),
        ["map/changelog_repository"] = typeof(ChangeLogRepository),
        ["map/older-items"] = typeof(OlderItems),
        ["map/scenario_config"] = typeof(ScenarioConfig),
    }.ToFrozenDictionary();

    /// <returns>The class with which this file is checked. Null if there is none.</returns>
    /// <param name="file">The path from the content folder.</param>
    public static Type? ClassFor(string file)
    {
        string path = file["data/".Length..^".json".Length];
        if (classes.TryGetValue(path, out var ownClass)) return ownClass;
        if (Path.GetFileName(file) == ProductStep.TemplateFileName) return typeof(ProductStep.Template[]);

        // Look for the file's folder, then for the folders above it.
        for (int end = path.LastIndexOf('/'); end > 0; end = path.LastIndexOf('/', end - 1))
        {
            if (classes.TryGetValue(path[..(end + 1)], out var classOfFolder)) return classOfFolder;
        }
        return null;
    }

    /// <summary>
    /// Reads data files as the game does, but stricter: members that are missing, written twice or of the wrong type are mistakes.
    /// </summary>
    static readonly JsonSerializerOptions strictOptions = CreateStrictOptions();

    static JsonSerializerOptions CreateStrictOptions()
    {
        var options = new JsonSerializerOptions(Assets.Json)
        {
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            AllowDuplicateProperties = false,
            RespectNullableAnnotations = true,
            RespectRequiredConstructorParameters = true,
            TypeInfoResolver = new DefaultJsonTypeInfoResolver
            {
                Modifiers = { DurationAttribute.CheckAfterReading, FindFaultsAfterReading },
            },
        };
        options.Converters.Insert(0, new StrictEnums());  // the first converter that fits a type is used
        return options;
    }

    /// <summary>Lets every object that is <see cref="IChecked"/> check itself when it has been read.</summary>
    static void FindFaultsAfterReading(JsonTypeInfo type)
    {
        if (!type.Type.IsAssignableTo(typeof(IChecked))) return;
        type.OnDeserialized += value =>
        {
            string? fault = ((IChecked)value).FindFault();
            if (fault != null) throw new JsonException(fault);
        };
    }

    /// <returns>What is wrong with the JSON, and in which line. Null if it can be read as this type.</returns>
    public static (int Line, string Message)? FaultIn(string json, Type type)
    {
        try
        {
            object? value = JsonSerializer.Deserialize(json, type, strictOptions);
            return value == null ? (1, "null is nothing that the game could read") : null;
        }
        catch (JsonException e)
        {
            int line = (int)(e.LineNumber ?? 0) + 1;  // the exception counts lines from 0
            return (line, MessageOf(e));
        }
    }

    /// <summary>
    /// The message of the exception in words that are useful to somebody who edits data files. A misspelt member gets a suggestion.
    /// </summary>
    static string MessageOf(JsonException e)
    {
        // Turns "It is wrong. Path: $.prices[0] | LineNumber: 4 | ..." into "It is wrong. At prices[0]".
        string message = e.Message.Split(" | LineNumber:")[0];
        message = message.Replace(" Path: $.", " At ").Replace(" Path: $", "");
        var unknownMember = UnknownMember().Match(message);
        if (!unknownMember.Success) return message;
        string memberName = unknownMember.Groups[1].Value, className = unknownMember.Groups[2].Value;
        // Most classes of data files belong to the game, and some to the builder.
        var type = typeof(Game).Assembly.GetType(className) ?? typeof(DataForms).Assembly.GetType(className);
        string[] knownNames = type == null ? [] : [.. strictOptions.GetTypeInfo(type).Properties.Select(property => property.Name)];
        return $"'{memberName}' is unknown here{Spelling.Suggest(memberName, knownNames)}";
    }

    [GeneratedRegex("^The JSON property '(.*)' could not be mapped to any .NET member contained in type '(.*?)'")]
    private static partial Regex UnknownMember();
}
