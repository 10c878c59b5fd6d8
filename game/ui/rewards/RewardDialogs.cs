namespace Wemble.Ui;

/// <summary>Registers the dialogs of this folder.</summary>
static class RewardDialogs
{
    public static void Register(Templates templates)
    {
        templates.Register<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        templates.Register<RewardPopup>(RewardPopup.Path);
        templates.Register<RewardControllerPopup>(RewardControllerPopup.Path);
    }
}
