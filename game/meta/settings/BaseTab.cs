using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A page of the settings dialog, which the player opens with its tab.</summary>
abstract class BaseTab
{
    public const float Width = 968, Height = 626;

    protected static Run Run => Run.Current;
    protected static MetaSettingData Addresses => MetaSettingData.Current;

    public abstract string Title { get; }

    /// <summary>If false, the page and its tab are left out.</summary>
    public virtual bool HasContent => true;

    /// <summary>
    /// Whether the tab has a badge, because the page shows something new. It is set to false when the player opens the page.
    /// </summary>
    public abstract bool HasBadge { get; set; }

    /// <summary>Whether the tab plays its sound at every tap, even if its page is already open.</summary>
    public virtual bool PlaysSoundAtEveryTap => false;

    public abstract Component Build();

    /// <summary>Shows a short message over the dialog for a moment. The dialog sets this.</summary>
    public Action<string> ShowLabel { get; set; } = _ => { };

    /// <summary>Tells the player why a button does nothing, for example because its feature isn't available.</summary>
    public void Refuse(string reason)
    {
        ShowLabel(reason);
        PlindoAudio.Play(AudioLibrary.BUBBLE);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    /// <summary>Gives a button the sound of a closing dialog. Used for buttons that open a page outside the game.</summary>
    protected static Button WithLeaveSound(Button button)
    {
        button.Sound = AudioLibrary.BUTTON_CLOSE;
        return button;
    }

    /// <param name="readableAddress">
    /// A shorter form of the address to show to the player, such as a plain mail address. If null, the address is opened as a web page.
    /// </param>
    protected static void OpenAddress(string address, string? readableAddress = null)
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        if (readableAddress == null) ServerWords.OpenWebPage(address);
        else AddressPopup.Open(address, readableAddress);
    }
}
