using Wemble.Online;

namespace Wemble.Meta;

/// <summary>
/// Loads newer progress (a "garden") that the player has made on another computer, as soon as the map is free. If the player has also
/// played on this computer, they choose which progress to keep.
/// </summary>
sealed class NewerGarden : Component
{
    /// <summary>Kept for the whole run, because this component is created anew with each visit to the map.</summary>
    sealed class Answers
    {
        /// <summary>The stamp of the last newer garden that was loaded or offered.</summary>
        public string LastHandledStamp = "";

        /// <summary>The player has closed the question without an answer, so it isn't asked again in this run.</summary>
        public bool IsPostponed;
    }

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>
    /// Uploads the player's progress whenever the map opens, so that they can go on at another computer while this game is still open.
    /// </summary>
    protected override void Started()
    {
        if (SaveSystemManager.MustSignOutAfterRestart) Run.Watch(ContinueSigningOut(), "the account");
        else Run.Watch(Cloud.TryToSaveGameInSilence(), "the cloud save");
    }

    static Task ContinueSigningOut()
    {
        SaveSystemManager.MustSignOutAfterRestart = false;
        return AccountPopup.SignOut();
    }

    protected override void Frame()
    {
        var newer = Cloud.NewerGarden;
        if (newer == null || newer.Stamp == Run.Get<Answers>().LastHandledStamp) return;
        if (MetaContainer.MetaStateModel.IsMapFree) Run.Watch(LoadOrAsk(newer), "the newer garden");
    }

    /// <summary>
    /// Loads the progress (the "garden") that the player has made on another computer. If there is new progress here, too, asks the player
    /// which one to keep.
    /// </summary>
    async Task LoadOrAsk(CloudGarden newer)
    {
        var answers = Run.Get<Answers>();
        answers.LastHandledStamp = newer.Stamp;
        bool isLoaded = await Cloud.TryToLoadNewerGarden();
        if (isLoaded) return;
        if (answers.IsPostponed) return;  // once the player has closed the question, it isn't asked in this run, not even for other gardens

        await Cloud.AskWhichToKeep();
        // If the newer garden is still waiting, the player has closed the question without an answer.
        answers.IsPostponed = Cloud.NewerGarden?.Stamp == newer.Stamp;
    }
}
