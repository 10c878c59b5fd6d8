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
