namespace Wemble.Ui;

/// <summary>Registers this folder's scenes, templates and dialogs with the run.</summary>
static class UiSetup
{
    public static void Register(Run run)
    {
        Theme.Apply(run);
        run.Scenes.Register(CinematicScene.Path, CinematicScene.Build);
        run.Scenes.Register("gallery", GalleryScene.Build);
        run.Scenes.KeepAcrossScenes(run.Root.Make("reminders", o => o.Add<NotificationController>()));
        GeneralPopups.Register(run.Get<Templates>());
        RewardDialogs.Register(run.Get<Templates>());
        run.Get<Templates>().Register<GalleryPopup>("popups/gallery-dialog");

        // The language and the ids of reminders belong to this computer, not to the player's progress.
        var cloudSave = run.Get<CloudSockets>();
        cloudSave.ExcludeFromCloudSave("language", "notif_*");

        // Before the player's progress (the garden) is erased, cancel its reminders: they speak of things that a new player doesn't have.
        cloudSave.BeforeGardenErased.Add(feature: FeaturesType.None, _ => run.Get<Notices>().CancelAll());
    }
}
