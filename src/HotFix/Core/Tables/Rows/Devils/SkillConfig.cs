namespace HotFix.Kestrav;

/// <summary>A skill or normal attack: whom it hits, when, and what is seen and heard of it.</summary>
[Table("a_type_skill.txt", Key = "id")]
[RequiredRows(403005)]
public sealed class SkillConfig : IdentifiedRow
{
    [Column("name"), TextKey] public string name = "";
    [Column("description"), TextKey] public string des = "";
    [Column("target")] public int targetType;
    [Column("target_rules")] public int targetRule;
    [Column("target_number")] public int targetNum;
    [Column("judge_type")] public int judgeType;
    [Column("attack_number")] public int judgeNum;
    [Column("release_atlas")] public int effectAtlas;
    [Column("release_animation")] public string effectPath = "";
    [Column("release_location")] public int effectLocaltion;
    [Column("release_atlas_type")] public int effectAtlasType;
    [Column("release_way")] public int effectType;
    [Column("skill_type")] public int skill_type;
    [Column("damage_time")] public float beHitTime;
    [Column("hit_atlas")] public int behitEffectAtlas;
    [Column("hit_animation")] public string beHitEffectPath = "";
    [Column("hit_location")] public int beHitLocaltion;
    [Column("hit_way")] public int beHietType;
    [Column("hit_atlas_type")] public int beHitAtlasType;
    [Column("icon")] public string icon = "";
    [Column("attack_time")] public List<int> attack_time = [];
    [Column("attack_damage")] public List<int> attack_damage = [];
    [Column("release_sound_time")] public float release_sound_time;
    [Column("release_sound")] public string release_sound = "";
    [Column("hit_sound_time")] public float hit_sound_time;
    [Column("hit_sound")] public string hit_sound = "";
    [Column("release_loop")] public int release_loop;
    [Column("hit_loop")] public int hit_loop;
    [Column("animation_time")] public int animation_time;
    [Column("description_call")] public string description_call = "";
    [Column("release_location_fix")] public string release_location_fix = "";
    [Column("release_speed")] public float release_speed;
    [Column("shake")] public string shake = "";
    [Column("shake_time")] public int shake_time;
    [Column("frame")] public int skill_frame;
    [Column("release_follow")] public int release_follow;
}
