using Wemble.Online;

namespace Wemble.Meta;

/// <summary>A garden that was played elsewhere comes on a free map, if the start hasn't brought it already; or the player says which one he keeps.</summary>
sealed class NewerGarden : Component
{
    sealed class Question
    {
        public bool WasAsked;
    }

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>After each level: whoever leaves the game running and goes on at another computer finds it there.</summary>
    protected override void Started() => Run.Watch(Cloud.TryToSaveGameInSilence(), "the cloud save");

    protected override void Frame()
    {
        if (Cloud.Newer != null && MetaContainer.MetaStateModel.IsMapFree && !Run.Get<Question>().WasAsked) Run.Watch(Take(), "the newer garden");
    }

    async Task Take()
    {
        Run.Get<Question>().WasAsked = true;
        if (!await Cloud.TryToTakeNewer()) await Cloud.AskWhichToKeep();
    }
}
