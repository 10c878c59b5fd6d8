namespace Wemble.Ui;

/// <summary>The dialogs of this folder, by their paths.</summary>
static class RewardDialogs
{
    public static void Register(Templates templates)
    {
        templates.Register<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        templates.Register<RewardPopup>(RewardPopup.Path);
        templates.Register<RewardControllerPopup>(RewardControllerPopup.Path);
    }
}
