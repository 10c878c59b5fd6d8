using Wemble.Online;

namespace Wemble.Meta;

/// <summary>
/// Keeps the player's progress (the "garden") the same on all their computers: uploads it whenever the map opens, and loads newer progress
/// from another computer as soon as the map is free.
/// </summary>
sealed class NewerGarden : Component
{
    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>Uploads the player's progress, so that they can go on at another computer while this game is still open.</summary>
    protected override void Started()
    {
        if (SaveSystemManager.MustSignOutAfterRestart) Run.Watch(ContinueSigningOut(), "the account");
        else Run.Watch(Cloud.TryToSaveGameInSilence(), "the cloud save");
    }

    /// <summary>The player was signing out when they chose the garden from the cloud. The game has restarted with it.</summary>
    static Task ContinueSigningOut()
    {
        SaveSystemManager.MustSignOutAfterRestart = false;
        return AccountPopup.SignOut();
    }

    protected override void Frame()
    {
        var newer = Cloud.NewerGarden;
        if (newer == null || newer.Stamp == Run.Get<Memory>().LastHandledStamp) return;
        if (MetaContainer.MetaStateModel.IsMapFree) Run.Watch(LoadOrAsk(newer), "the newer garden");
    }

    /// <summary>Loads the newer garden. If there is new progress here, too, asks the player which garden to keep.</summary>
    async Task LoadOrAsk(CloudGarden newer)
    {
        var memory = Run.Get<Memory>();
        memory.LastHandledStamp = newer.Stamp;
        bool isLoaded = await Cloud.TryToLoadNewerGarden();
        if (isLoaded) return;
        if (memory.HasClosedQuestion) return;  // don't ask again in this run, not even about another garden

        await Cloud.AskWhichToKeep();
        // If the newer garden is still waiting, the player has closed the question without an answer.
        memory.HasClosedQuestion = Cloud.NewerGarden?.Stamp == newer.Stamp;
    }

    /// <summary>Kept for the whole run, because the component is created anew with each visit to the map.</summary>
    sealed class Memory
    {
        /// <summary>The stamp of the last newer garden that was loaded or offered.</summary>
        public string LastHandledStamp = "";

        /// <summary>Whether the player has closed the question which garden to keep without an answer.</summary>
        public bool HasClosedQuestion;
    }
}
