using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

sealed class CreateTeamTab : View
{
    const int ShortestName = 3;

    public TeamForm Form { get; } = new(null);
    public Button? CreateButton { get; private set; }

    static int Cost => ClanConfig.Teams.CreateTeamCoinCost;
    static bool CanPay => MainContainer.MetaInventory.CurrentCoin >= Cost;

    protected override Component Build()
    {
        var face = Row(14, Text(string.Format(LocalizationTerms.Clan.Tabs.CreateTeam.CreateTeamButton, Digits(Cost))), Icon("coin", 64));
        return Form.Page(CreateButton = Button(face, Create, CanPay ? ButtonLook.Primary : ButtonLook.Resting).AtLeast(480).Named("create"));
    }

    /// <summary>The player may have come back from the shop.</summary>
    protected override void Frame()
    {
        if (CreateButton?.Look == ButtonLook.Resting && CanPay) CreateButton.Look = ButtonLook.Primary;
    }

    void Create()
    {
        var name = Form.Name!;
        if (!CanPay) ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaSpecialIcon);
        else if (name.Text == "") ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.CreateTeam.EmptyTeamName, name);
        else if (!NameSelectionValidator.IsSelectedNameValid(name.Text, ShortestName)) ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.CreateTeam.InvalidTeamName, name);
        else Run.Watch(ClanJoiningHandler.Found(Form.Draft), "founding a team");
    }
}
