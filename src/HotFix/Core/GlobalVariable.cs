using System.Globalization;

namespace HotFix.Kestrav;

using Framework = global::GameFramework.Kestrav.GlobalVariable;

/// <summary>Values that features share without knowing each other. Reward parts are in units of 1/10000.</summary>
public static class GlobalVariable
{
    public const string saveFPSKey = "SettingFPS";

    // Markers of rewarded videos whose claim isn't answered yet; they hold for the device, whatever the role.
    public const string GetFuncTimeAdsView_AdsCacheKey = "_GetFuncTimeAdsView_AdsCacheKey";
    public const string WatchAdsView_AdsCacheKey = "_WatchAdsView_AdsCacheKey";
    public const string TurntableView_AdsCacheKey = "_TurntableView_AdsCacheKey";
    public const string MagicVallyView_AdsCacheKey1 = "_MagicVallyView_AdsCacheKey1";
    public const string MagicVallyView_AdsCacheKey2 = "_MagicVallyView_AdsCacheKey2";
    public const string CastleKeyPlugin_AdsCacheKey = "_CastleKeyPlugin_AdsCacheKey";

    public const string offlineMaskSelectKey = "_offlineMaskSelectKey";

    public static int goldDropPassiveReward;
    public static int goldDropArtifactReward;
    public static int goldDropStoreReward;
    public static int soulDropPassiveReward;
    public static int soulDropArtifactReward;
    public static int soulDropSubArtifactReward;
    public static int soulDropShopReward;
    public static int rebirthPassiveSoulReward;
    public static int rebirthArtifactSoulReward;
    public static int rebirthShopSoulReward;
    public static int soulBuffReward;

    /// <summary>The battle casts skills by itself.</summary>
    public static bool isAutoSkill;

    /// <summary>The growth screen levels devils up by itself.</summary>
    public static bool isAutoUpgradeDevil;

    /// <summary>The idle screen may cover the game.</summary>
    public static bool OpenOfflineMask;

    public const float screenWidthHalf = Screen.Width / 2;
    public const float screenHeightHalf = Screen.Height / 2;

    public static int goldDropReward => goldDropPassiveReward + goldDropArtifactReward + goldDropStoreReward;

    public static int soulDropReward => soulDropPassiveReward + soulDropArtifactReward + soulDropSubArtifactReward + soulDropShopReward;

    public static int rebirthSoulReward => rebirthPassiveSoulReward + rebirthArtifactSoulReward + rebirthShopSoulReward;

    /// <summary>The role's id as text, with which the names of its stored settings begin.</summary>
    public static string roleId => HotFixMode.GameModel.GetModel<PlayerModel>().roleId.ToString(CultureInfo.InvariantCulture);

    public static string circleTaskEnterSaveKey => roleId + "_circleTaskEnterSaveKey";

    public static string devilGrowthAutoUpgrade => roleId + "_devilGrowthAutoUpgrade";

    public static string mallDiamondBuy => roleId + Today + "_mallDiamondBuy";

    public static string artifactDiamondWash => roleId + Today + "_artifactDiamondWash";

    public static float battleDeltaTime => Framework.battleDeltaTime;

    public static float timeScale { get => Framework.timeScale; set => Framework.timeScale = value; }

    public static bool isOpenTimeScale { get => Framework.isOpenTimeScale; set => Framework.isOpenTimeScale = value; }

    public static bool useSDK => Framework.useSDK;

    private static string Today
    {
        get
        {
            var now = GameEngine.Current.Clock.Now;
            return FormattableString.Invariant($"{now.Year}{now.Month}{now.Day}");
        }
    }
}
