namespace LocalServer;

/// <summary>What the server needs to know of a task: what is counted, and when the task is given.</summary>
[Table("a_type_mission.txt", Key = "id")]
public sealed class TaskRule : IdentifiedRow
{
    [Column("type")] public int type;
    [Column("cond_type")] public TaskCondition condition;
    [Column("cond_param1")] public int parameter;
    [Column("cond_progress")] public int progress;

    /// <summary>Activity points for the kind's chests.</summary>
    [Column("points")] public int points;
    [Column("best_stage")] public int best_stage;

    /// <summary>The task that must be claimed first; 0 for none.</summary>
    [Column("after"), References(typeof(TaskConfig))] public int after;

    /// <summary>How often a circle task is picked.</summary>
    [Column("weight")] public int weight;
}

/// <summary>One item of a drop list with its weight. A random box's list has the number of the box.</summary>
[Table("c_type_drop_show.txt")]
public sealed class DropRule : IdentifiedRow
{
    [Column("drop_id")] public int drop_id;
    [Column("object_id")] public int object_id;
    [Column("number_min")] public int number_min;
    [Column("number_max")] public int number_max;
    [Column("weight")] public int weight;
}

/// <summary>The drop list of an exchange box.</summary>
[Table("a_type_box.txt", Key = "id")]
public sealed class BoxRule : IdentifiedRow
{
    [Column("drop"), References(typeof(DropShowConfig), "drop_id")] public int drop;

    /// <summary>The quality that one devil of every guaranteed number of draws has at least; 0 for no promise.</summary>
    [Column("promise")] public int promise;
}

/// <summary>The experience that a stage pays the first time.</summary>
[Table("a_type_stage.txt", Key = "id")]
public sealed class StageRule : IdentifiedRow
{
    [Column("exp")] public int exp;
}

/// <summary>The usual grade of a summon, by the merges that a role has made.</summary>
[Table("a_type_compound.txt")]
public sealed class SummonRule : IdentifiedRow
{
    [Column("hero"), References(typeof(CharacterConfig))] public int hero;
    [Column("from_merges")] public int from_merges;
}

/// <summary>What the ad egg pays, and for whom.</summary>
[Table("a_type_adv_reward.txt", Key = "id")]
public sealed class EggRule : IdentifiedRow
{
    [Column("level")] public int level;
    [Column("best_stage")] public int best_stage;
    [Column("weight")] public int weight;
    [Column("object_id"), References(typeof(TypeObjectConfig))] public int object_id;
    [Column("number")] public int number;
}

/// <summary>Something that the mall sells. Clients show the name as they get it.</summary>
[Table("s_type_mall.txt", Key = "id")]
public sealed class MallGoods : IdentifiedRow
{
    [Column("store")] public int store;
    [Column("name_chs")] public string name_chs = "";
    [Column("name_cht")] public string name_cht = "";
    [Column("name_en")] public string name_en = "";
    [Column("icon")] public string icon = "";

    /// <summary>What has to be paid with money; 0 when the price does.</summary>
    [Column("product"), References(typeof(Product))] public int product;

    [Column("currency"), References(typeof(TypeObjectConfig))] public int currency;
    [Column("price")] public int price;

    /// <summary>What is left of the usual price, in ten-thousandths; 0 for no discount.</summary>
    [Column("discount")] public int discount;

    /// <summary>What one purchase brings. More than one thing makes a pack.</summary>
    [Column("object"), References(typeof(TypeObjectConfig))] public int[] items = [];
    [Column("number")] public int[] numbers = [];

    /// <summary>When the limit begins anew: 0 never, 1 each day, 2 each week, 3 each month.</summary>
    [Column("cyclicality")] public int cyclicality;

    /// <summary>How often it can be bought; 0 for always.</summary>
    [Column("buy_number")] public int buy_number;

    /// <summary>So many first purchases bring first_number more.</summary>
    [Column("first_times")] public int first_times;
    [Column("first_number")] public int first_number;

    /// <summary>What comes each day for a number of days.</summary>
    [Column("privileges"), References(typeof(Privilege))] public int[] privileges = [];
    [Column("days")] public int days;
}

/// <summary>A price in money, and the diamonds that it is worth.</summary>
[Table("s_type_payment.txt", Key = "id")]
public sealed class Product : IdentifiedRow
{
    [Column("rmb")] public float rmb;
    [Column("diamond")] public int diamond;
}

/// <summary>Something that comes with a pack each day for a while.</summary>
[Table("s_type_privilege.txt", Key = "id")]
public sealed class Privilege : IdentifiedRow
{
    [Column("object"), References(typeof(TypeObjectConfig))] public int item;
    [Column("number")] public int number;

    /// <summary>What the first-purchase window shows of it.</summary>
    [Column("gift_objects"), References(typeof(TypeObjectConfig))] public int[] gifts = [];
    [Column("gift_numbers")] public int[] giftNumbers = [];
}

/// <summary>How a small shop is filled.</summary>
[Table("a_type_shop.txt", Key = "id")]
public sealed class ShopRule : IdentifiedRow
{
    [Column("shelf")] public int shelf;
}

/// <summary>Something that may lie in one of the small shops.</summary>
[Table("s_type_store.txt", Key = "id")]
public sealed class StoreGoods : IdentifiedRow
{
    [Column("shop"), References(typeof(ShopConfig))] public int shop;
    [Column("object"), References(typeof(TypeObjectConfig))] public int item;
    [Column("number")] public int number;
    [Column("buy_number")] public int buy_number;
    [Column("currency"), References(typeof(TypeObjectConfig))] public int currency;
    [Column("price")] public int price;
    [Column("weight")] public int weight;
}

/// <summary>Something that is on for a while and rewards whoever gets far enough. Clients know one of a kind at a time, so two of a kind never meet.</summary>
[Table("s_type_activity.txt", Key = "id")]
public sealed class ActivityRule : IdentifiedRow
{
    [Column("kind")] public EActinvtyID kind;
    [Column("sequence")] public int sequence;
    [Column("icon")] public int icon;

    /// <summary>It comes again after so many days; 0 when it comes once, with the role. Whole weeks begin on a Monday.</summary>
    [Column("cycle")] public int cycle;

    /// <summary>The day of the cycle on which it begins, from 0.</summary>
    [Column("start")] public int start;

    [Column("days")] public int days;

    /// <summary>Only for roles that are so many days old. Their goals lie beyond where they stood when it began: so many stages, or per cent of strength.</summary>
    [Column("after")] public int after;

    /// <summary>Where a player gets ahead with it.</summary>
    [Column("jump")] public int jump;

    /// <summary>What counts when it is spent; 0 where spending isn't the point.</summary>
    [Column("spent")] public int spent;

    /// <summary>The diamonds whose top-up makes a day count; 0 for all but those.</summary>
    [Column("daily")] public int daily;
}

/// <summary>One step of an activity and its rewards.</summary>
[Table("s_type_activity_goal.txt", Key = "id")]
public sealed class ActivityGoal : IdentifiedRow
{
    [Column("activity"), References(typeof(ActivityRule))] public int activity;
    [Column("goal")] public int goal;
    [Column("objects"), References(typeof(TypeObjectConfig))] public List<int> items = [];
    [Column("numbers")] public List<int> numbers = [];
}

/// <summary>How a fund is bought that pays with every step. Its id is the activity's.</summary>
[Table("s_type_activity_fund.txt", Key = "id")]
public sealed class ActivityFund : IdentifiedRow
{
    /// <summary>What a player needs to buy it: 1 a level, 2 a stage, 3 a VIP level.</summary>
    [Column("open_type")] public int open_type;
    [Column("open_value")] public int open_value;

    /// <summary>What its steps count: 1 levels, 2 stages.</summary>
    [Column("get_type")] public int get_type;

    /// <summary>Its number in the payment list.</summary>
    [Column("product")] public int product;
}

/// <summary>The words of an activity in one language. Clients show them as they get them.</summary>
[Table("s_type_activity_text.txt", Key = "id")]
public sealed class ActivityText : IdentifiedRow
{
    [Column("activity"), References(typeof(ActivityRule))] public int activity;
    [Column("language")] public int language;
    [Column("name")] public string name = "";
    [Column("describe1")] public string describe1 = "";
    [Column("describe2")] public string describe2 = "";
    [Column("rule")] public string rule = "";

    /// <summary>Says what a step asks for; {0} is its number.</summary>
    [Column("goal")] public string goal = "";
}

/// <summary>One of the gifts that a code is good for.</summary>
[Table("s_type_gift_code.txt", Key = "id")]
public sealed class CodeGift : IdentifiedRow
{
    [Column("code")] public string code = "";
    [Column("object"), References(typeof(TypeObjectConfig))] public int item;
    [Column("number")] public int number;
}
