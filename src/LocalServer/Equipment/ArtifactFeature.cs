/*
 * Runs the life of an artifact in a role's Armoury, from the reward that brings it to the request
 * that takes it apart. Keep creates artifacts through Choose and Make, and the request methods
 * then find them by guid, check them against their ArtifactConfig row, charge through Money and
 * change them in place. IsUsing and IsBroken depend on each other: breaking takes an artifact off,
 * and Wear refuses it until Repair. Clients learn of new and washed artifacts through Tell, which
 * pushes notices, as it does at login for those that don't fit into the answer.
 */
namespace LocalServer.Equipment;

/// <summary>Keeps artifacts, lets them be worn, strengthened, repaired and washed, and takes them apart.</summary>
public sealed class ArtifactFeature(GameTables tables, IServiceProvider services, Tasks tasks, Random random) : IFeature, IRoleLoginPart, IItemKeeper
{
    private const int ListOfSome = 9024;

    /// <summary>So many surely fit into an answer beside everything else, or into a notice. The others follow as further notices.</summary>
    private const int MostInMessage = 500;

    /// <summary>
    /// The request type that pays for a repair or a wash in diamonds. Any other value means the
    /// other currency of that request.
    /// </summary>
    private const int InDiamonds = 1;
    /// <summary>
    /// Chances are counted in ten-thousandths: a success_rate of 2500 is one in four.
    /// </summary>
    private const int Everything = 10_000;
    private const EItemType Stones = (EItemType)11;
    private const EItemType Anima = (EItemType)12;

    private ArtifactFormulas Prices => new(tables.Rows<ArtifactIntensifyExpendConfig>(), tables.Parameters);

    public void Fill(Role role, RoleLoginAck answer)
    {
        var armoury = role.Get<Armoury>();
        // Worn artifacts go first so that they are in the answer itself and not in a later notice,
        // as long as they fit. The sort is stable, so the rest keep their order.
        var artifacts = armoury.Artifacts.OrderByDescending(artifact => artifact.IsUsing).ToArray();
        (answer.EquipLists, answer.equipbuytimes) = ([.. artifacts.Take(MostInMessage)], armoury.BoughtPlaces);
        Tell(role, artifacts.Skip(MostInMessage));
    }

    public bool Keeps(TypeObjectConfig item) => item.ID == ArtifactConfig.SomeArtifact || item.kind == (int)EItemType.EIT_EQUIP;

    /// <summary>
    /// Each piece is chosen by itself, so a reward of three times "some artifact" can bring three
    /// different ones. A count above MostDraws is cut to it, and a fraction is dropped.
    /// </summary>
    public void Keep(Role role, TypeObjectConfig item, double count) =>
        Tell(role, [.. Enumerable.Range(0, (int)Math.Min(count, ExchangeOfficeConfig.MostDraws)).Select(_ => Make(role.Get<Armoury>(), Choose(item.ID)))]);

    /// <summary>Which artifact "some artifact" turns out to be; any other item is itself. For rewards that show the player what he found.</summary>
    // Drops reach every keeper, this one included, so they can only be asked for now.
    public int Choose(int item) => item == ArtifactConfig.SomeArtifact ? services.GetRequiredService<Drops>().Draw(ListOfSome).Item : item;

    [Request(MessageID.MSG_EQUIP_USE_REQ)]
    public Msg_EquipUseAck Wear(Role role, Msg_EquipUseReq request)
    {
        var armoury = role.Get<Armoury>();
        var artifact = armoury.Get(request.guid);
        var row = RowOf(artifact);
        Refusal.Unless(artifact.IsBroken == 0 && role.Get<Profile>().Level >= row.level, MessageRetCode.MRC_NOT_ENOUGH_LEVEL);
        // What no table knows any more takes no place.
        var worn = armoury.Artifacts.Where(static other => other.IsUsing != 0).Select(other => tables.Find<ArtifactConfig>(other.EquipID)).OfType<ArtifactConfig>().ToArray();
        // No two worn artifacts may share an install_id. An artifact that is already worn meets
        // itself here, so it can't be put on twice.
        Refusal.Unless(worn.All(other => other.install_id != row.install_id), MessageRetCode.MRC_EQUIP_ID_EQUIPED);
        // The worn ones are counted without the new one: with 4 places from the table and 1
        // bought, a fifth artifact passes and a sixth is refused.
        Refusal.Unless(worn.Length < tables.Parameters[GameParameter.WornArtifacts] + armoury.BoughtPlaces, MessageRetCode.MRC_EQUIP_MAX_POS);
        artifact.IsUsing = 1;
        tasks.Note(role, new Deed(TaskCondition.WearArtifacts, worn.Length + 1));
        return new Msg_EquipUseAck { guid = artifact.Guid };
    }

    [Request(MessageID.MSG_EQUIP_UNUSE_REQ)]
    public Msg_EquipUnUseAck TakeOff(Role role, Msg_EquipUnUseReq request)
    {
        role.Get<Armoury>().Get(request.guid).IsUsing = 0;
        return new Msg_EquipUnUseAck { guid = request.guid };
    }

    /// <summary>What isn't there any more is simply not locked: this answer has no other way to say so.</summary>
    [Request(MessageID.MSG_EQUIP_LOCK_REQ)]
    public Msg_EquipLockAck Lock(Role role, Msg_EquipLockReq request)
    {
        if (role.Get<Armoury>().Find(request.guid) is not { } artifact)
            return new Msg_EquipLockAck { guid = request.guid };
        artifact.islock = request.flag == 0 ? 0 : 1;
        return new Msg_EquipLockAck { guid = artifact.Guid, flag = (uint)artifact.islock };
    }

    [Request(MessageID.MSG_EQUIP_POSBUY_REQ)]
    public Msg_EquipPosBuyAck BuyPlace(Role role, Msg_EquipPosBuyReq request)
    {
        var armoury = role.Get<Armoury>();
        // Rows are numbered by purchase, starting at 1 for the first. When no row follows, all
        // places have been sold.
        var price = tables.Rows<TimesPriceConfig>().FirstOrDefault(row => row.ID == RisingPrice.ArtifactPlace && row.times == armoury.BoughtPlaces + 1);
        Refusal.Unless(price is not null, MessageRetCode.MRC_EQUIP_MAX_POS);
        Money.Spend(role, (EItemType)price!.object_id, price.object_num);
        armoury.BoughtPlaces++;
        return new Msg_EquipPosBuyAck();
    }

    /// <summary>It may succeed, fail, or break the artifact.</summary>
    [Request(MessageID.MSG_EQUIP_STRENGTH_REQ)]
    public Msg_EquipStrengthAck Strengthen(Role role, Msg_EquipStrengthReq request)
    {
        var artifact = role.Get<Armoury>().Get(request.guid);
        var row = RowOf(artifact);
        var steps = tables.Rows<ArtifactIntensifyConfig>();
        // The chances stand with the level that the artifact has.
        var step = steps.FirstOrDefault(step => step.level == artifact.StrengthLvl);
        // The last level has a row too but nothing after it, so it can't be strengthened further.
        bool hasNext = steps.Any(step => step.level == artifact.StrengthLvl + 1);
        Refusal.Unless(step is not null && hasNext && artifact.IsBroken == 0, MessageRetCode.MRC_SKILL_MAX_LEVEL);
        // Both prices are taken before the throw and at the old level, so an attempt costs the
        // same whether it succeeds, fails or breaks the artifact.
        Money.Spend(role, EItemType.EIT_MONEY_MAGICKA, Prices.StrengthenInMagina(row, artifact.StrengthLvl));
        Money.Spend(role, Stones, Prices.StrengthenInStones(row, artifact.StrengthLvl));

        // One throw decides, so that both chances are what the player was told.
        int chance = random.Next(Everything);
        // With a success_rate of 6000 and a broken_rate of 1000, throws from 0 to 5999 succeed,
        // 6000 to 6999 break the artifact, and 7000 to 9999 change nothing. Breaking keeps the
        // level.
        bool succeeds = chance < step!.success_rate;
        if (succeeds)
            artifact.StrengthLvl++;
        else if (chance < step.success_rate + step.broken_rate)
            (artifact.IsBroken, artifact.IsUsing) = (1, 0);
        // Counts the attempt, whatever came of it.
        tasks.Note(role, new Deed(TaskCondition.StrengthenArtifact));
        return new Msg_EquipStrengthAck
        {
            guid = artifact.Guid, success = succeeds ? 1u : 0u, broken = (uint)artifact.IsBroken, strengthlv = (uint)artifact.StrengthLvl,
        };
    }

    [Request(MessageID.MSG_EQUIP_RECOVER_REQ)]
    public Msg_EquipRecoverAck Repair(Role role, Msg_EquipRecoverReq request)
    {
        var artifact = role.Get<Armoury>().Get(request.guid);
        Refusal.Unless(artifact.IsBroken != 0, MessageRetCode.MRC_INVALID_EQUIP_ID);
        if (request.type == InDiamonds)
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, Prices.RepairInDiamonds(artifact.StrengthLvl));
        else
            Money.Spend(role, Anima, Prices.RepairInAnima(RowOf(artifact), artifact.StrengthLvl));
        // The strength level was kept through the break, but the artifact isn't put on again; that
        // takes a new Wear request.
        artifact.IsBroken = 0;
        return new Msg_EquipRecoverAck { guid = artifact.Guid };
    }

    /// <summary>Draws some enchantments anew. The artifact comes back as a notice, not with the answer.</summary>
    [Request(MessageID.MSG_EQUIP_WASH_REQ)]
    public Msg_EquipWashAck Wash(Role role, Msg_EquipWashReq request)
    {
        var artifact = role.Get<Armoury>().Get(request.guid);
        var row = RowOf(artifact);
        // Clients count enchantments from 1. Repeated numbers are dropped, so 1, 3, 3 becomes 0
        // and 2, and a 0 becomes -1, which the next check refuses.
        int[] lines = [.. request.indexs.Distinct().Select(line => (int)line - 1)];
        Refusal.Unless(lines.Length > 0 && lines.All(line => line >= 0 && line < artifact.randattrids.Length), MessageRetCode.MRC_INVALID_EQUIP_ID);
        // Enchantments that weren't named stay as they are and enter the price: of four, with two
        // named, two are locked.
        int locked = artifact.randattrids.Length - lines.Length;
        if (request.type == InDiamonds)
            Money.Spend(role, EItemType.EIT_MONEY_DIAMOND, Prices.WashInDiamonds(row, locked));
        else
            Money.Spend(role, EItemType.EIT_MONEY_MAGICKA, Prices.WashInMagina(row, locked));

        // Ids and values are parallel arrays, so both entries of a line have to change together.
        // The draw may bring the same enchantment again.
        foreach (int line in lines)
            (artifact.randattrids[line], artifact.randattrvalues[line]) = DrawEnchantment(row);
        tasks.Note(role, new Deed(TaskCondition.WashArtifact));
        Tell(role, [artifact]);
        return new Msg_EquipWashAck { guid = artifact.Guid };
    }

    /// <summary>Takes also apart what is worn or locked: the lock only keeps a piece out of the list that offers many at once.</summary>
    [Request(MessageID.MSG_EQUIP_RESOLVE_REQ)]
    public Msg_EquipResolveAck TakeApart(Role role, Msg_EquipResolveReq request)
    {
        var armoury = role.Get<Armoury>();
        var shards = new SortedDictionary<int, int>();
        int anima = 0;
        foreach (ulong guid in request.guids)
        {
            var artifact = armoury.Get(guid);
            // Once it is removed, a guid that the request repeats fails in Get and yields nothing
            // more.
            armoury.Artifacts.Remove(artifact);
            var row = RowOf(artifact);
            // What comes out depends on the table row alone; the strength level adds nothing.
            anima += row.resolve_12;
            if (row.resolve_materials != 0)
                shards[row.resolve_materials] = shards.GetValueOrDefault(row.resolve_materials) + random.Next(row.resolve_materials_min, row.resolve_materials_max + 1);
        }
        // Paid once for the whole request, after all artifacts were found, and with the same
        // totals that the answer reports.
        Money.Earn(role, Anima, anima);
        foreach (var (kind, count) in shards)
            Money.Earn(role, (EItemType)kind, count);
        tasks.Note(role, new Deed(TaskCondition.TakeArtifactApart, request.guids.Length));
        return new Msg_EquipResolveAck
        {
            guids = request.guids, resolve12 = (uint)anima, rewards = [.. shards.Select(shard => new Msg_Reward { objectid = shard.Key, objectnum = shard.Value })],
        };
    }

    /// <summary>
    /// Pushes nothing for an empty sequence, so callers needn't check whether anything is left
    /// over.
    /// </summary>
    private static void Tell(Role role, IEnumerable<EquipItem> artifacts)
    {
        foreach (var some in artifacts.Chunk(MostInMessage))
            role.Push(MessageID.MSG_EQUIP_CHANGE_NTY, new EquipChangeNty { ChangeLists = [.. some] });
    }

    private ArtifactConfig RowOf(EquipItem artifact) => tables.Find<ArtifactConfig>(artifact.EquipID) ?? throw new Refusal(MessageRetCode.MRC_INVALID_EQUIP_ID);

    /// <summary>
    /// Creates an artifact with a fresh guid and its enchantments, and enters it in the armoury and
    /// the handbook. An id without a table row is refused before anything is added.
    /// </summary>
    private EquipItem Make(Armoury armoury, int id)
    {
        var artifact = new EquipItem { Guid = ++armoury.LastGuid, EquipID = id };
        var row = RowOf(artifact);
        // The array matters: both lists below read it, and a lazy query would draw again for the
        // second one, pairing ids with values of other enchantments. Draws are independent, so an
        // enchantment can occur twice.
        var enchantments = Enumerable.Range(0, row.enchant).Select(_ => DrawEnchantment(row)).ToArray();
        artifact.randattrids = [.. enchantments.Select(enchantment => enchantment.Id)];
        artifact.randattrvalues = [.. enchantments.Select(enchantment => enchantment.Value)];
        armoury.Artifacts.Add(artifact);
        armoury.EverOwned.Add(id);
        return artifact;
    }

    private (int Id, int Value) DrawEnchantment(ArtifactConfig artifact)
    {
        var rows = tables.Rows<ArtifactEnchantConfig>();
        // Each enchantment is equally likely; the artifact's grade decides only the range of the
        // value.
        var row = rows[random.Next(rows.Count)];
        // Grades count from 1 and the arrays from 0. With five ranges, grade 3 takes index 2,
        // grade 0 takes index 0 and grade 7 takes index 4.
        int grade = Math.Clamp(artifact.grade, 1, row.gradeMins.Length) - 1;
        // The upper bound of Next is exclusive, so 1 is added to let the maximum itself be drawn.
        return (row.ID, random.Next(row.gradeMins[grade], row.gradeMaxs[grade] + 1));
    }
}
