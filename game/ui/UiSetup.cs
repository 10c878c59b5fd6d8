namespace Wemble.Ui;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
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
        run.Get<CloudSockets>().KeepHere("language", "notif_*");
        run.Get<CloudSockets>().GardenEnds.Add(FeaturesType.None, _ => run.Get<Notices>().CancelAll());  // they speak of what a newcomer doesn't have
    }
}
