using Wemble.Online;

namespace Wemble.Meta;

/// <summary>A garden that was played elsewhere comes on a free map, if the start hasn't brought it already; or the player says which one they keep.</summary>
sealed class NewerGarden : Component
{
    /// <summary>Of this run.</summary>
    sealed class Question
    {
        /// <summary>The stamp of the last garden that was looked at.</summary>
        public string Seen = "";
        public bool IsPutOff;
    }

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>After each level: whoever leaves the game running and goes on at another computer finds it there.</summary>
    protected override void Started()
    {
        if (SaveSystemManager.IsSigningOut) Run.Watch(GoOnSigningOut(), "the account");
        else Run.Watch(Cloud.TryToSaveGameInSilence(), "the cloud save");
    }

    static Task GoOnSigningOut()
    {
        SaveSystemManager.IsSigningOut = false;
        return AccountPopup.SignOut();
    }

    protected override void Frame()
    {
        if (Cloud.Newer is { } newer && newer.Stamp != Run.Get<Question>().Seen && MetaContainer.MetaStateModel.IsMapFree) Run.Watch(Take(newer), "the newer garden");
    }

    async Task Take(CloudGarden newer)
    {
        var question = Run.Get<Question>();
        question.Seen = newer.Stamp;
        if (await Cloud.TryToTakeNewer() || question.IsPutOff) return;
        await Cloud.AskWhichToKeep();
        question.IsPutOff = Cloud.Newer?.Stamp == newer.Stamp;
    }
}
