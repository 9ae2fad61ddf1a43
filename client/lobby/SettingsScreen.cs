using Borvane.Client.Av;
using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Core;

namespace Borvane.Client.Lobby;

/// <summary>Builds the settings.</summary>
public static class SettingsScreen
{
    private const float Width = 860;

    public static PanelRoute AddTo(Widget screen)
    {
        var place = screen.AddLayer("settings");
        place.Object.Add(new MenuAudioViewModelProvider());
        var settings = place.Object.Add(new SettingsViewModelProvider()).ViewModel;
        var page = Page.Open(place, Awning.Settings, ScriptTerms.ui_settings_title);
        var column = page.Body.Add(new Column { Gap = 16, Width = Length.Fill with { AtMost = Width }, Anchor = At.Top });
        var sounds = column.Add(new Column { Gap = 12, Width = Length.Fill, Padding = new(28, 20), Skin = Plate.Glass }, "sounds");
        var (musicSlider, musicText) = AddVolume(sounds, Icons.MusicNote, ScriptTerms.ui_settings_label_music);
        var (fxSlider, fxText) = AddVolume(sounds, Icons.VolumeUp, ScriptTerms.ui_settings_label_sfx);
        AddChoice(column, ScriptTerms.ui_settings_label_quality, settings.CurrentQuality, level => settings.ChangeQualityCommand.Execute((int)level),
            Enum.GetValues<QualityLevel>().Select(level => (level, QualitySettingsService.NameOf(level))));
        var isEmbedded = ProfileLoader.IsEmbedded(ProfileLoader.GetProfile());
        var servers = AddLine(column, ScriptTerms.ui_settings_label_server);
        var server = servers.AddDropdown(areTerms: true);
        server.Width = 320;
        if (isEmbedded && ServiceLocator.TryResolve<ConnectionOptions>(out var options) && options.Server is { } named)
        {
            // The command line has chosen the server already.
            server.Object.IsActive = false;
            servers.AddLabel(TextStyle.Row, text: $"{named.Host}:{named.Port}");
        }

        var player = AddLine(column, null);
        var playerId = player.Object.GetInChildren<Label>()!;
        playerId.Term = ScriptTerms.ui_setting_player_id;
        var copy = CopyTextUi.AddTo(player, At.Left, ButtonSize.Small);
        var buttons = column.Add(new Row { Gap = 16, Width = Length.Fill });
        var logout = buttons.AddWideButton(Paint.Slate, ScriptTerms.btn_logout, Icons.Logout);
        var quit = buttons.AddWideButton(Paint.Tile, ScriptTerms.btn_quit_game);

        // Without a backend there is no account to log out from.
        logout.Object.IsActive = !isEmbedded;
        var view = page.Object.Add(new SettingsView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = musicSlider,
            CloseButton = page.Back,
            MusicVolumeText = musicText,
            MusicVolumeSlider = musicSlider,
            FxVolumeText = fxText,
            FxVolumeSlider = fxSlider,
            QuitGameButton = quit,
            LogoutButton = logout,
            ServerDropdown = server,
            PlayerId = playerId,
            CopyPlayerId = copy,
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }

    private static Row AddLine(Column into, string? term)
    {
        var line = into.Add(new Row { Gap = 16, Width = Length.Fill, Padding = new(28, 12), Skin = Plate.Glass });
        line.AddLabel(TextStyle.Row, term).Width = Length.Fill;
        return line;
    }

    private static (Slider Slider, Label Text) AddVolume(Column into, string icon, string term)
    {
        var row = into.Add(new Row { Gap = 16, Width = Length.Fill });
        row.AddIcon(icon, 34, Palette.Sky);
        row.AddLabel(TextStyle.Row, term).Width = 190;
        var slider = row.AddSlider(0, 100, 5);
        var text = row.AddLabel(TextStyle.Caption);
        text.Width = 60;
        text.Align = TextAlign.Right;
        return (slider, text);
    }

    /// <summary>Adds a setting with a few values: a button for each, with the present one switched on.</summary>
    private static void AddChoice<T>(
        Column into, string term, IReadOnlyReactiveProperty<T> present, Action<T> choose, IEnumerable<(T Value, string Term)> values)
    {
        var line = AddLine(into, term);
        var group = line.Object.Add(new ToggleGroup());
        foreach (var (value, name) in values)
        {
            var option = line.AddSmallTab(name, group: group);
            present.Where(now => Equals(now, value)).Listen(option, _ => option.IsOn = true);
            option.Values.Skip(1).WhereTrue().Listen(option, _ => choose(value));
        }
    }
}
