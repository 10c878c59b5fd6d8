namespace Wemble.Foundation;

/// <summary>Prepares the services of this folder when a run starts.</summary>
static class FoundationSetup
{
    public static void Register(Run run)
    {
        run.Get<Prefs>();  // starts to open the save file on another thread, while the rest of the setup goes on
        using var here = run.Enter();  // MainContainer needs a current run
        run.Get<Web>().MaySendRequests = () => run.Get<Consent>().IsGiven;
        var scheduler = run.Root.Make("scheduler", o =>
        {
            var component = o.Add<MethodTimeScheduler>();
            MainContainer.InjectMethodTimeScheduler(component);
        });
        run.Scenes.KeepAcrossScenes(scheduler);
        var services = run.Root.Make("Dependency Injection", o => DependencyInjector.Initialize(new MainDependencyInjector(o)));
        run.Scenes.KeepAcrossScenes(services);
        ExcludeLocalValuesFromCloudSave(run.Get<CloudSockets>());
    }

    /// <summary>These values are never uploaded, and a garden from the cloud doesn't overwrite them.</summary>
    static void ExcludeLocalValuesFromCloudSave(CloudSockets cloud)
    {
        // These values only matter on this computer.
        cloud.ExcludeFromCloudSave("device_id", "notices*", "save_damage", "app_setting_music", "app_setting_sfx", "cohort_*");
        // These are copies of what the server sends when the game starts.
        cloud.ExcludeFromCloudSave("ab_*", "*-config-key", "*-config", "inordinate_extra_move_config", "lucky_claw_config",
            "lucky_wheel_config", "subscription_card_config", "core_ab_test_advs", "core_ab_test_chohort", "core_ab_test_heart_*",
            "core_ab_test_map_item_*", "core_level_*abtest_*", "shop_items_abtest*", "brand_link", "game_config_shop_*",
            "setting_popup_news_*", "ShowUpdatePopup", "UpdateIsForce", "UpdateToldBuild", "InfoText");
    }
}
