/*
 * Carries what the client lists and buys in shops. The Store messages go by shopid and the Shop
 * messages by store_id; in both, a list comes first and a purchase then names an entry of it.
 * Boxes, purchases, privileges and gift codes tell their goods as ItemData lists. Real money goes
 * through CreatePaymentReq, for products that PaymentData describes.
 */
namespace HotFix.Kestrav.PBMessage;

// Stores, boxes, mall, privileges, payment and gift codes (206000 to 207003, 216000 to 218003, 200069).

public sealed class Msg_StoreDataReq { [Tag(1)] public uint shopid; }

public sealed class Msg_StoreDataAck
{
    /// <summary>
    /// lasttime and lasttime2 belong with current, the clock sent in the same answer, rather than
    /// with the clock of the device.
    /// </summary>
    [Tag(1)] public uint shopid; [Tag(2)] public List<StoreItem> storeitems = []; [Tag(3)] public ulong lasttime;
    [Tag(4)] public ulong lasttime2; [Tag(5)] public ulong current;
}

// id comes back as guid of the purchase.
public sealed class StoreItem
{
    /// <summary>
    /// An entry with id 7 is bought by a Msg_StoreBuyReq whose guid is 7; the uint widens to ulong
    /// without loss.
    /// </summary>
    [Tag(1)] public uint id; [Tag(2)] public uint shop_id; [Tag(3)] public uint location; [Tag(4)] public uint object_number;
    [Tag(5)] public uint object_id; [Tag(6)] public uint buy_number; [Tag(7)] public uint month_limit;
    [Tag(8)] public uint activity_limit; [Tag(9)] public uint currency_type; [Tag(10)] public uint price;
    [Tag(11)] public uint time; [Tag(12)] public uint show_type; [Tag(13)] public string discount_rate = "";
    [Tag(14)] public uint pos; [Tag(15)] public uint buy;
}

public sealed class Msg_StoreFreshReq { [Tag(1)] public uint shopid; }
public sealed class Msg_StoreFreshAck { [Tag(1)] public uint result; [Tag(2)] public uint shopid; }
public sealed class Msg_StoreBuyReq { [Tag(1)] public uint shopid; [Tag(2)] public ulong guid; [Tag(3)] public uint num; }
public sealed class Msg_StoreBuyAck { [Tag(1)] public uint result; [Tag(2)] public uint shopid; }
public sealed class Msg_LuckBoxReq { [Tag(1)] public uint boxid; [Tag(2)] public uint num; }

public sealed class Msg_LuckBoxAck
{
    [Tag(1)] public uint result; [Tag(2)] public List<ItemData> items = []; [Tag(3)] public uint boxid;
}

/// <summary>
/// Brings no clock of its own, unlike the store and shop lists, so lasttime has to be compared with
/// a server time got elsewhere, such as from Msg_ServerTimeNtf.
/// </summary>
public sealed class Msg_BoxDataAck { [Tag(1)] public List<LuckBoxData> boxdatas = []; }
public sealed class LuckBoxData { [Tag(1)] public uint boxid; [Tag(2)] public ulong lasttime; }
public sealed class Msg_ShopListReq { [Tag(1)] public uint store_id; }

public sealed class Msg_ShopListAck
{
    [Tag(1)] public ulong current; [Tag(2)] public ulong freshtime2; [Tag(3)] public ulong freshtime4;
    [Tag(4)] public List<ShopItem> lists = [];
}

// product_id above 0: sold for real money.
public sealed class ShopItem
{
    /// <summary>
    /// Msg_ShopBuyReq repeats store_id and id to name the entry, so both have to be kept with it.
    /// </summary>
    [Tag(1)] public uint store_id; [Tag(2)] public uint id; [Tag(3)] public string name = "";
    [Tag(4)] public string name_call = ""; [Tag(5)] public uint cyclicality; [Tag(6)] public uint buy_number;
    /// <summary>
    /// An entry with product_id 0 is priced by currency and price; one with product_id 12 belongs
    /// to the PaymentData with product_id 12, which holds the amount in rmb.
    /// </summary>
    [Tag(7)] public uint currency; [Tag(8)] public uint price; [Tag(9)] public uint product_id; [Tag(10)] public uint show_type;
    /// <summary>
    /// The @ only escapes the C# keyword: the field is named object, also for code that finds it by
    /// reflection.
    /// </summary>
    [Tag(11)] public string discount = ""; [Tag(12)] public uint @object; [Tag(13)] public uint object_number;
    [Tag(14)] public uint gift_bag; [Tag(15)] public uint limit_object; [Tag(16)] public uint limit_number;
    [Tag(17)] public uint limit_gift; [Tag(18)] public uint limit_time; [Tag(19)] public uint[] privileges = [];
    [Tag(20)] public uint havebuy; [Tag(21)] public uint priv_time; [Tag(22)] public List<ItemData> items1s = [];
    [Tag(23)] public List<ItemData> items2s = []; [Tag(24)] public string icon = ""; [Tag(25)] public string description = "";
    [Tag(26)] public string description_call = "";
}

public sealed class Msg_ShopBuyReq { [Tag(1)] public uint store_id; [Tag(2)] public uint id; [Tag(3)] public uint num; }

public sealed class Msg_ShopBuyAck
{
    [Tag(1)] public uint result; [Tag(2)] public List<ItemData> items = []; [Tag(3)] public uint store_id;
}

public sealed class Msg_ShopBuyNtf
{
    /// <summary>
    /// Names the entry by id, which Msg_ShopBuyAck does not, so a reader can tell what was bought
    /// without knowing the request.
    /// </summary>
    [Tag(1)] public uint store_id; [Tag(2)] public uint id; [Tag(3)] public List<ItemData> items = [];
}

public sealed class Msg_PrivilegeListAck { [Tag(1)] public ulong current; [Tag(2)] public List<Msg_PrivilegeData> lists = []; }

public sealed class Msg_PrivilegeData
{
    /// <summary>
    /// efftime has the same type as current in Msg_PrivilegeListAck, the clock sent along to
    /// compare it with.
    /// </summary>
    [Tag(1)] public uint id; [Tag(2)] public uint privilege; [Tag(3)] public uint priv_object; [Tag(4)] public uint priv_number;
    [Tag(5)] public uint priv_gift; [Tag(6)] public ulong efftime; [Tag(7)] public List<ItemData> items = [];
}

public sealed class Msg_PaymentDataListAck { [Tag(1)] public List<PaymentData> lists = []; }

public sealed class PaymentData
{
    [Tag(1)] public uint product_id; [Tag(2)] public float rmb; [Tag(3)] public uint diamond; [Tag(4)] public uint vip_exp;
    [Tag(5)] public string sdk_pid = "";
}

public sealed class CreatePaymentReq
{
    /// <summary>
    /// ProductID is an int, while PaymentData and ShopItem keep product_id as a uint, so it needs a
    /// cast. OrderID is in the answer too and ties the two together.
    /// </summary>
    [Tag(1)] public string OrderID = ""; [Tag(2)] public int Platform; [Tag(3)] public int Channel;
    [Tag(4)] public ulong RoleID; [Tag(5)] public int ServerID; [Tag(6)] public ulong AccountID; [Tag(7)] public int ProductID;
    [Tag(8)] public int BuyID; [Tag(9)] public int ProxyID; [Tag(10)] public int ClientID; [Tag(11)] public int age;
}

public sealed class CreatePaymentAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public string OrderID = ""; [Tag(3)] public int age; [Tag(4)] public int single;
    [Tag(5)] public int monthly; [Tag(6)] public string description = ""; [Tag(7)] public int minage;
    [Tag(8)] public int maxage;
}

public sealed class Msg_GiftCodeReq
{
    [Tag(1)] public ulong RoleID; [Tag(2)] public string GiftCode = ""; [Tag(3)] public uint Channel;
    [Tag(4)] public ulong AccountID; [Tag(5)] public int AreaID;
}

public sealed class Msg_GiftCodeAck
{
    [Tag(1)] public uint RetCode; [Tag(2)] public ulong RoleID; [Tag(3)] public List<ItemData> items = [];
}
