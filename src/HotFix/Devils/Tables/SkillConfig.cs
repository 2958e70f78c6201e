namespace HotFix.Kestrav;

/// <summary>A skill or normal attack: whom it hits, when, and what is seen and heard of it.</summary>
[Table("a_type_skill.txt", Key = "id")]
[RequiredRows(403005)]
public sealed class SkillConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string des = "";

    /// <summary>0 the user, 1 the enemies, 2 the user's own side.</summary>
    [Column("target")] public int targetType;

    /// <summary>Who is taken first, as in CharacterManager.GetCharacterType.</summary>
    [Column("target_rules")] public int targetRule;

    [Column("target_number")] public int targetNum;

    /// <summary>1 when hits go over to new targets once all the first ones are beaten.</summary>
    [Column("judge_type")] public int judgeType;

    /// <summary>Hits for each use.</summary>
    [Column("attack_number")] public int judgeNum;

    [Column("release_atlas")] public int effectAtlas;

    /// <summary>The effect at the release; empty or "0" for none.</summary>
    [Column("release_animation")] public string effectPath = "";

    /// <summary>1 raises the effect by half of the character's height.</summary>
    [Column("release_location")] public int effectLocaltion;

    [Column("release_atlas_type")] public int effectAtlasType;

    /// <summary>Where the effect appears, a SkillShowPlug.ShowEffectType.</summary>
    [Column("release_way")] public int effectType;

    [Column("skill_type")] public int skill_type;

    /// <summary>Hundredths of a second from the release to the first hit; for a normal attack the percentage of its motion.</summary>
    [Column("damage_time")] public float beHitTime;

    [Column("hit_atlas")] public int behitEffectAtlas;
    [Column("hit_animation")] public string beHitEffectPath = "";
    [Column("hit_location")] public int beHitLocaltion;
    [Column("hit_way")] public int beHietType;
    [Column("hit_atlas_type")] public int beHitAtlasType;
    [Column("icon")] public string icon = "";

    /// <summary>Hundredths of a second from each hit to the next.</summary>
    [Column("attack_time")] public List<int> attack_time = [];

    /// <summary>Each hit's share of the damage.</summary>
    [Column("attack_damage")] public List<int> attack_damage = [];

    [Column("release_sound_time")] public float release_sound_time;
    [Column("release_sound")] public string release_sound = "";
    [Column("hit_sound_time")] public float hit_sound_time;
    [Column("hit_sound")] public string hit_sound = "";
    [Column("release_loop")] public int release_loop;
    [Column("hit_loop")] public int hit_loop;

    /// <summary>Hundredths of a second from the use to the release.</summary>
    [Column("animation_time")] public int animation_time;

    /// <summary>What fills the placeholders of the description: codes 41 to 46 stand for figures of the skill, those from 10000 on for texts.</summary>
    [Column("description_call")] public string description_call = "";

    [Column("release_location_fix")] public string release_location_fix = "";
    [Column("release_speed")] public float release_speed;

    /// <summary>The clip that shakes the camera.</summary>
    [Column("shake")] public string shake = "";

    [Column("shake_time")] public int shake_time;

    /// <summary>The quality of the icon's frame.</summary>
    [Column("frame")] public int skill_frame;

    [Column("release_follow")] public int release_follow;
}
