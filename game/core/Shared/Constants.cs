namespace Borvane.Game.Core;

/// <summary>Values that many parts of the game share.</summary>
public static class Constants
{
    public const string PREFS_LOADED_BEFORE = "loaded_before";
    public const int TEAM_ID_NPC = -1;
    public const int TEAM_ID_BOT = -2;
    public const int TEAM_ID_NONE = -3;
    public const float SOUND_3D_THRESHOLD = 1;
    public const float NAV_MESH_SAMPLE_POSITION_MAX_DIST = 10;

    /// <summary>The square of 20 m. Health bars and shots that are farther away are hidden.</summary>
    public const float VISUAL_CULL_DISTANCE_SQUARE = 400;

    public const string FAKE_WALLET_ADDRESS_PLAYER_PREFS_KEY = "local_account_id";
    public const float CANCEL_AIM_TOLERANCE = 0.3f;
    public const int MAX_PERK_LEVEL = 5;
    public const string INVENTORY_ENDPOINT = "/inventory";
    public const string SHOP_ENDPOINT = "/shop";
    public const string NEXAPORT_ACCESS_TOKEN_JSON_PLAYER_PREFS_KEY = "nexaport_access_token_json";
    public const string LOGIN_TOKEN_PLAYER_PREFS_KEY = "login_token";
    public const string DEFAULT_COST_COLOR_STRING = "#FFFFFF";
    public const string INSUFFICIENT_COST_COLOR_STRING = "#FF002D";
    public const float COMMAND_THROTTLE_SECONDS = 1;
}

/// <summary>The names under which a hero's traits are listed.</summary>
public static class TraitNames
{
    public const string HERO_ABILITY_TRAIT_NAME = "Hero Ability";
    public const string SUPPORT_ABILITY_TRAIT_NAME = "Support Ability";
    public const string HERO_CLASS_TRAIT_NAME = "Hero Class";
    public const string HERO_RARITY_TRAIT_NAME = "Hero Rarity";
    public const string EMPTY_TRAIT_VALUE = "None";
    public const string EMPTY_ABILITY_VALUE = "None";
    public const float VISUAL_CULL_DISTANCE_SQUARE = 400;
    public const float TIME_OUT_SECONDS = 30;
}

/// <summary>For tools that edit content.</summary>
public static class LocalizationConstants
{
    /// <summary>Finds every term in <c>content/texts/en.json</c>.</summary>
    public const string LOCALIZATION_IDS = """(?m)(?<=^\s*")[^"]+(?="\s*:)""";
}

/// <inheritdoc cref="LocalizationConstants"/>
public static class WebConstants
{
    /// <summary>Finds every path of a picture on the web in an item's file.</summary>
    public const string WEB_IDS = """(?<="(?:low|high)ResWebAssetPath"\s*:\s*")[^"]+""";
}

/// <summary>The order in which components are initialized, lower values first.</summary>
public static class ScriptExecutionOrderConstants
{
    public const int DATA_MANAGER = -10000;
    public const int PLAYER_MANAGER = -10000;
    public const int CLIENT_DATA_MANAGER = -5000;
    public const int GENERIC_POPUP_VIEW_MODEL_PROVIDER = -100;
    public const int ERROR_POPUP_MANAGER_PROVIDER = -10;
}

/// <summary>Tags of objects.</summary>
public static class Tag
{
    public const string UNTAGGED = "Untagged";
    public const string RESPAWN = "Respawn";
    public const string FINISH = "Finish";
    public const string EDITOR_ONLY = "EditorOnly";
    public const string MAIN_CAMERA = "MainCamera";
    public const string PLAYER = "Player";
    public const string GAME_CONTROLLER = "GameController";
    public const string DOOR = "Door";
    public const string CHEST = "Chest";
    public const string KEY = "Key";
    public const string ENVIRONMENT = "Environment";
    public const string STRIPPED_ON_SERVER = "StrippedOnServer";
}
