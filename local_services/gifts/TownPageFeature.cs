namespace Wemble.LocalServices;

/// <summary>The game's page on the web. Players can open it from the settings, from the news, and to get a sixth heart.</summary>
sealed class TownPageFeature : Feature
{
    public const string Path = "/pages/town";

    public override void Map(Routes routes) => routes.Pages.MapGet(Path, (World world, Request request) =>
    {
        var page = new Page(world, request);
        string other = page.Language == "fa" ? "en" : "fa";
        return page.Show(page.Term("TownPage/Title"), Html.Of($"""
            {Garden()}
            <p>{page.Term("TownPage/Text")}</p>
            <p class="inset">{page.Term("News/Code/Text")}</p>
            <p><a class="button" href="{Path}?lang={other}">{world.Content.Term("TownPage/Language", other)}</a></p>
            <small>{page.Term("TownPage/Here")}</small>
            """));
    });

    /// <summary>A drawing of the town's garden, with its pavilion and pond.</summary>
    static Html Garden() => Html.Of($"""
        <svg viewBox="0 0 460 240" style="width:100%;border-radius:24px;background:#bfeef5" aria-hidden="true">
          <circle cx="388" cy="50" r="40" fill="#ffe9a0"/><circle cx="388" cy="50" r="27" fill="#ffc93c"/>
          <path d="M40 62a16 16 0 0 1 14-24a22 22 0 0 1 42 0a13 13 0 0 1 6 24z" fill="#fff"/>
          <path d="M0 150q110-44 230-12t230-6v108H0z" fill="#a6dc6e"/><path d="M0 178q230-30 460 0v62H0z" fill="#7cc74e"/>
          <path d="M186 92q-6-40 44-62q50 22 44 62z" fill="#2fb5b0"/><circle cx="230" cy="27" r="5" fill="#ffc93c"/>
          <path d="M160 96h140v74H160z" fill="#f8cfa4"/><rect x="153" y="88" width="154" height="12" rx="6" fill="#1c7f86"/>
          <path d="M212 170v-36q0-16 18-25q18 9 18 25v36zM174 152v-20q0-8 11-14q11 6 11 14v20zM264 152v-20q0-8 11-14q11 6 11 14v20z" fill="#3c63d8"/>
          <path d="M120 176q-30-40 0-112q30 72 0 112M340 176q-30-40 0-112q30 72 0 112" fill="#2f8f4e"/>
          <path d="M52 190v-44M408 190v-44" stroke="#8a5a4e" stroke-width="8" stroke-linecap="round"/>
          <g fill="#4fae4a"><circle cx="52" cy="132" r="33"/><circle cx="408" cy="132" r="33"/></g>
          <g fill="#e8364f"><circle cx="38" cy="124" r="6"/><circle cx="64" cy="118" r="6"/><circle cx="58" cy="146" r="6"/>
            <circle cx="396" cy="120" r="6"/><circle cx="422" cy="130" r="6"/><circle cx="402" cy="146" r="6"/></g>
          <ellipse cx="230" cy="204" rx="96" ry="25" fill="#fff6e2"/><ellipse cx="230" cy="203" rx="84" ry="18" fill="#46c4e6"/>
          <path d="M196 204q10-9 20 0l8-5v10l-8-5q-10 9-20 0M268 200q-8-7-16 0l-6-4v8l6-4q8 7 16 0" fill="#ff7a3c"/>
        </svg>
        """);
}
