using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>
/// The dialog in which the player chooses an avatar and a name. It stores them when the server has accepted them. To continue after the
/// dialog, set its <c>OnClose</c>.
/// </summary>
public sealed class ProfilePopup : BasePopup
{
    public const string Path = "popups/profile";
    const int Columns = 8;
    const float AvatarSize = 124, AvatarGap = 16, GridHeight = 716, SideWidth = 400;

    readonly TournamentAvaterConfig avatarConfig = TournamentAvaterConfig.Current;
    string selectedKey = TournamentAvaterConfig.OwnKey;

    /// <summary>The ring and the tick of each avatar, by its key. Only those of the selected avatar are visible.</summary>
    readonly Dictionary<string, Component[]> selectionMarks = [];
    Sprite largeAvatar = null!;
    bool isForced;

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>The words above the player's name. A contest says here why it asks for the profile.</summary>
    public string NameHeading { get; set; } = LocalizationTerms.Meta.Popup.Profile.ProfileName;

    /// <summary>The story calls this: the player must enter a name before the dialog can be closed.</summary>
    public void SetForcedEnterName() => isForced = true;

    protected override void Started()
    {
        if (!GeneralSettingPref.IsUsernameSet()) ShowUsernamePopup();
    }

    protected override Component Build()
    {
        var grid = Grid(Columns, AvatarGap, Each(avatarConfig.avatars.Where(avatar => avatar.ShouldShowToPlayer()), AvatarButton))
            .Pad(16, 16);
        largeAvatar = Icon(avatarConfig.Select(selectedKey), 200);
        var side = Column(Theme.Gap,
            Layers(Icon("profile-medallion", 340), largeAvatar),
            Heading(NameHeading),
            Row(Theme.Inner, NamePlate(), IconButton("icon-edit", ShowUsernamePopup).Named("rename")),
            Space(0, 10),
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).Wide(SideWidth).Named("go on")).Wide(SideWidth);
        ShowSelection();
        return Layers(Panel(Look.Normal, LocalizationTerms.Meta.Popup.Profile.Title, CloseSelf,
            Row(44, side, Layers(Scroll(grid).High(GridHeight)).Inset().Pad(8, 8))).Wide(1710)).Pad(0, 56, 0, 0);
    }

    Component NamePlate() =>
        Layers(ExternalText("").Sized(40).OneLine().Shows(() => TournamentPref.Username ?? "", name => name)).Pad(26, 0).Size(292, 86)
        .On("text-field").Tap(ShowUsernamePopup);

    Component AvatarButton(AvatarData avatar)
    {
        const float RingSize = AvatarSize + 18;
        Component ring = Plate(new(0xFF2CC4C0), RingSize / 2).Size(RingSize, RingSize).At(.5f, .5f);
        Component tick = Tick(50).At(1, 1, 10, 8);
        selectionMarks[avatar.Key] = [ring, tick];
        return Layers(ring, Icon(avatar.Picture, AvatarSize), tick).Size(AvatarSize, AvatarSize)
            .Tap(() => SetSelectedAvatar(avatar.Key)).Named(avatar.Picture);
    }

    void ShowSelection()
    {
        foreach (var (key, marks) in selectionMarks)
            foreach (var mark in marks) mark.Object.Active = key == selectedKey;
    }

    void SetSelectedAvatar(string key)
    {
        selectedKey = key;
        ShowSelection();
        string pictureName = avatarConfig.Select(key);  // Select only finds the name, and changes nothing
        largeAvatar.Picture = Run.Get<Pictures>().Of(pictureName);
        largeAvatar.Object.StopMotion(complete: true);
        largeAvatar.Object.Punch(new Vector3(.18f, .18f, 0), .4, swings: 3);
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
    }

    void ShowUsernamePopup()
    {
        var nameDialog = MainContainer.PopupManager.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        nameDialog.AskForPlayersName(isForced && !GeneralSettingPref.IsUsernameSet());
        nameDialog.OnClose = () =>
        {
            // If the player has closed the name dialog without entering a name, close this dialog too.
            if (!GeneralSettingPref.IsUsernameSet()) CloseNow();
        };
    }

    void Confirm() => Run.Watch(SaveAvatar(), "saving the face");

    async Task SaveAvatar()
    {
        var answer = await Waiting.For(() => TournamentApi.SetAvatar(selectedKey));
        string? savedKey = answer.Data?.avatar;

        // While a forced dialog is open, the story can't go on. So the choice counts even if the server can't be reached.
        if (savedKey == null && isForced) savedKey = selectedKey;

        if (savedKey == null)
        {
            PurchaseFeedback.ShowFailure(LocalizationTerms.General.Error.SendingData);
            return;
        }
        TournamentPref.Avatar = savedKey;
        CloseNow();
    }

    public override void CloseSelf()
    {
        if (!isForced || GeneralSettingPref.IsUsernameSet()) base.CloseSelf();
    }
}
