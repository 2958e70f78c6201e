/*
 * Collects problems in one list instead of stopping at the first, so a single run shows them
 * together. Check cuts the sources into TableLines by file name, then goes through the row classes
 * of the catalog, those of the server, the tables that no class claims, and last the rules that
 * span tables. What a column must satisfy comes from RowBinder and from the attributes on the row
 * class and its members. The checks share the tables, the text keys and the declared server
 * columns, and add their findings through Report or straight to the list.
 */
using System.Reflection;
using HotFix.Kestrav;

namespace ContentBuilder.Tables;

/// <summary>
/// Reads every data table through its row class and lists what a player would otherwise find: missing tables and
/// columns, cells that do not fit, and ids and texts that do not exist.
/// </summary>
public sealed class TableChecker
{
    private const string ServerColumnsFile = "server-columns.txt";

    private readonly Dictionary<string, TableLines> tables;
    /// <summary>
    /// Entries have the form "table,column", as CheckHeader puts them together for its lookup.
    /// </summary>
    private readonly HashSet<string> serverColumns;
    private readonly IReadOnlySet<string> textKeys;
    private readonly List<ContentProblem> problems = [];

    private TableChecker(IEnumerable<TableSource> sources, HashSet<string> serverColumns, IReadOnlySet<string> textKeys)
    {
        // File names must be unique over written and generated tables; a name that comes twice
        // throws here and is not reported as a problem.
        tables = sources.ToDictionary(source => source.Name, source => new TableLines(source));
        this.serverColumns = serverColumns;
        this.textKeys = textKeys;
    }

    /// <summary>Checks all tables of a content folder, written and reckoned.</summary>
    /// <param name="serverRows">Row classes with which a server reads columns of its own in the same files.</param>
    public static IReadOnlyList<ContentProblem> CheckContent(string content, params IEnumerable<Type> serverRows)
    {
        string folder = Path.Combine(content, "Tables");
        // The key is what stands before the first "##"; a line without it counts whole. The keys
        // of all text files go into one set, so a key that is found in one of them is enough.
        HashSet<string> textKeys = [.. Directory.GetFiles(Path.Combine(content, "Texts"), "*.txt")
            .SelectMany(File.ReadLines)
            .Select(line => line.Split("##")[0])];
        return Check(TableSource.ReadAll(folder), folder, textKeys, serverRows);
    }

    /// <param name="sources">All tables, written and generated.</param>
    /// <param name="folder">The folder of the written tables, which also declares the columns that only servers read.</param>
    /// <param name="textKeys">The keys of all texts.</param>
    public static IReadOnlyList<ContentProblem> Check(IEnumerable<TableSource> sources, string folder, IReadOnlySet<string> textKeys, params IEnumerable<Type> serverRows)
    {
        string declared = Path.Combine(folder, ServerColumnsFile);
        // The first line is a heading. Of the others only the first two cells count, so anything
        // after them may serve as a remark. Without the file no column is excused.
        HashSet<string> serverColumns = File.Exists(declared)
            ? [.. File.ReadLines(declared).Skip(1).Select(line => string.Join(',', line.Split(',').Take(2)))]
            : [];
        var checker = new TableChecker(sources, serverColumns, textKeys);
        // Sorted by name so that the problems come in the same order on each run.
        foreach ((string file, var rowType) in TableCatalog.RowTypes.OrderBy(entry => entry.Key, StringComparer.Ordinal))
        {
            if (checker.tables.TryGetValue(file, out var table))
                checker.CheckTable(table, rowType);
            else
                checker.problems.Add(new ContentProblem(Path.Combine(folder, file), 1, "the table is missing"));
        }

        foreach (var rowType in serverRows)
        {
            // A row class given here must carry a TableAttribute. Its table may be absent without
            // a report.
            if (!checker.tables.TryGetValue(rowType.GetCustomAttribute<TableAttribute>()!.File, out var table))
                continue;
            // In a table shared with the game, the server's class knows only some of the columns,
            // and CheckHeader would report the game's as unread. So the full check is kept for the
            // tables of servers alone.
            if (IsForServers(table))
                checker.CheckTable(table, rowType);
            else
                checker.CheckColumns(table, rowType);
        }

        foreach (var table in checker.tables.Values.Where(table => !TableCatalog.RowTypes.ContainsKey(table.Source.Name) && !IsForServers(table)))
            checker.Report(table, 1, "no row class reads this table");
        checker.problems.AddRange(new WayChecker(checker.tables).Check());
        checker.CheckEventRewards();
        return checker.problems;
    }

    /// <summary>These tables are read by servers alone.</summary>
    private static bool IsForServers(TableLines table) => table.Source.Name.StartsWith("s_", StringComparison.Ordinal);

    /// <summary>
    /// Rows of the wrong width are reported but still go on to the column checks, which must
    /// therefore cope with cells that are not there.
    /// </summary>
    private void CheckTable(TableLines table, Type rowType)
    {
        CheckHeader(table, RowBinder.For(rowType).Columns);
        foreach (var row in table.Rows.Where(row => row.Cells.Length != table.Header.Count))
            Report(table, row.Number, $"{row.Cells.Length} cells under {table.Header.Count} columns");
        CheckColumns(table, rowType);
    }

    private void CheckColumns(TableLines table, Type rowType)
    {
        var columns = RowBinder.For(rowType).Columns;
        foreach (var column in columns.Where(column => !column.Optional && !table.Header.Contains(column.Name)))
            Report(table, 1, $"column \"{column.Name}\" is missing");
        for (int position = 0; position < table.Header.Count; position++)
        {
            // Columns that this class doesn't read are passed over; reporting them is left to
            // CheckHeader.
            if (columns.FirstOrDefault(column => column.Name == table.Header[position]) is not { } column)
                continue;
            CheckCells(table, position, column);
            CheckMeaning(table, position, column.Name, column.Member);
        }

        // What an id refers to, such as the texts named after it, can be declared on the row class
        // itself; a Type is a MemberInfo, so CheckMeaning takes it like a member.
        int id = table.Header.ToList().IndexOf("id");
        if (id >= 0)
            CheckMeaning(table, id, "id", rowType);
        CheckKeys(table, rowType);
        foreach (var numbered in rowType.GetCustomAttributes<NumberedAttribute>())
            CheckNumbering(table, numbered);
    }

    private void CheckHeader(TableLines table, IReadOnlyList<RowColumn> columns)
    {
        foreach (string name in table.Header.Where(name => columns.All(column => column.Name != name) && !serverColumns.Contains($"{table.Source.Name},{name}")))
            Report(table, 1, $"column \"{name}\" is read by nobody; declare it in {ServerColumnsFile} if the server reads it");
        foreach (var twice in table.Header.GroupBy(name => name).Where(group => group.Count() > 1))
            Report(table, 1, $"column \"{twice.Key}\" stands there twice");
    }

    private void CheckCells(TableLines table, int position, RowColumn column)
    {
        // Too short a row has no cell to read here. For a list, the count that Read gives is held
        // against the parts that parse: "3+x+5" has only two. A CellException becomes a problem,
        // so the remaining cells are still checked.
        foreach (var row in table.Rows.Where(row => position < row.Cells.Length))
        {
            string cell = row.Cells[position];
            try
            {
                // The game counts a part of a list that is no number as 0; in a table it is a slip of the pen.
                if (column.Read(cell) is ICollection<int> numbers && row.NumbersAt(position).Count() != numbers.Count)
                    Report(table, row.Number, $"column \"{column.Name}\": \"{cell}\" is not a list of whole numbers joined by \"+\"");
            }
            catch (CellException error)
            {
                Report(table, row.Number, $"column \"{column.Name}\": {error.Message}");
            }
        }
    }

    /// <summary>Looks up what the cells of one column refer to, as the member or the row class declares it.</summary>
    private void CheckMeaning(TableLines table, int position, string column, MemberInfo declaration)
    {
        if (declaration.GetCustomAttribute<ReferencesAttribute>() is { } references)
        {
            var target = references.RowType.GetCustomAttribute<TableAttribute>()!;
            // An absent target is passed over, or else every row that refers to it would be
            // reported too. An empty Column means the key of the target table.
            if (tables.TryGetValue(target.File, out var other))
                CheckReferences(table, position, column, other, references.Column.Length > 0 ? references.Column : target.Key);
        }

        foreach (var text in declaration.GetCustomAttributes<TextKeyAttribute>())
        {
            foreach (var row in table.Rows)
            {
                foreach (string key in KeysOf(row.CellAt(position), text.Pattern).Where(key => !textKeys.Contains(key)))
                    Report(table, row.Number, $"column \"{column}\": there is no text \"{key}\"");
            }
        }
    }

    /// <summary>
    /// Lists are checked number by number, and 0 stands for no reference: "0+12+99" reports only 99
    /// if 12 is known. If the target lacks the column, nothing is known and every other number is
    /// reported.
    /// </summary>
    private void CheckReferences(TableLines table, int position, string column, TableLines target, string targetColumn)
    {
        var known = target.NumbersIn(targetColumn);
        foreach (var row in table.Rows)
        {
            foreach (int missing in row.NumbersAt(position).Where(id => id != 0 && !known.Contains(id)))
                Report(table, row.Number, $"column \"{column}\": {target.Source.Name} has no row {missing}");
        }
    }

    /// <summary>
    /// Turns a cell into text keys: "3+0+7" with the pattern "name_{0}" gives name_3 and name_7.
    /// With the Call pattern, numbers below FirstCallText are no texts and drop out, while parts
    /// that are not numbers are still looked up.
    /// </summary>
    private static IEnumerable<string> KeysOf(string cell, string pattern) => cell.Split('+')
        .Where(part => part is not ("" or "0"))
        .Where(part => pattern != TextKeyAttribute.Call || !int.TryParse(part, out int code) || code >= TextKeyAttribute.FirstCallText)
        .Select(part => string.Format(pattern, part));

    private void CheckKeys(TableLines table, Type rowType)
    {
        string key = rowType.GetCustomAttribute<TableAttribute>()!.Key;
        int position = table.Header.ToList().IndexOf(key);
        if (position >= 0)
        {
            foreach (var rows in table.Rows.GroupBy(row => row.CellAt(position)).Where(rows => rows.Count() > 1))
                Report(table, rows.Last().Number, $"column \"{key}\": {rows.Key} already stands on line {rows.First().Number}");
        }

        if (rowType.GetCustomAttribute<RequiredRowsAttribute>() is { } required)
        {
            // If the key column is absent this set is empty, and every required row is reported.
            var known = table.NumbersIn(key);
            foreach (int missing in required.Ids.Where(id => !known.Contains(id)))
                Report(table, 1, $"the game asks for row {missing}, which is missing");
        }
    }

    private void CheckNumbering(TableLines table, NumberedAttribute numbered)
    {
        int position = table.Header.ToList().IndexOf(numbered.Column);
        // Without a Within column in the header this is -1, and the whole table is counted as one
        // group.
        int group = table.Header.ToList().IndexOf(numbered.Within);
        if (position < 0)
            return;

        foreach (var rows in table.Rows.GroupBy(row => group < 0 ? "" : row.CellAt(group)))
        {
            HashSet<int> known = [.. rows.SelectMany(row => row.NumbersAt(position))];
            // Counts to the declared end or to the greatest number found, whichever is higher.
            // From 1 with a declared end of 5, the numbers 1, 2, 4 and 7 are checked up to 7.
            // Repeated numbers go unnoticed, as the set holds each once.
            int last = Math.Max(numbered.Last, known.DefaultIfEmpty().Max());
            var gaps = Enumerable.Range(numbered.First, last - numbered.First + 1).Where(number => !known.Contains(number));
            // Names only the lowest gap of a group, here 3, though 5 and 6 are lacking as well.
            foreach (int gap in gaps.Take(1))
                Report(table, rows.First().Number, $"column \"{numbered.Column}\" must count from {numbered.First} to {last} and lacks {gap}{(group < 0 ? "" : $" for {numbered.Within} {rows.Key}")}");
        }
    }

    /// <summary>Nobody shall be paid more than he was shown.</summary>
    private void CheckEventRewards()
    {
        if (!tables.TryGetValue("s_type_activity_goal.txt", out var goals))
            return;
        int position = goals.Header.ToList().IndexOf("objects");
        // The position must be tested first, since CellAt guards against short rows but not
        // against -1.
        foreach (var row in goals.Rows.Where(row => position >= 0 && row.NumbersAt(position).Count() > CommonActViewBase.MostRewards))
            Report(goals, row.Number, $"column \"objects\": the game shows only the first {CommonActViewBase.MostRewards} rewards of an event's goal");
    }

    private void Report(TableLines table, int line, string message) => problems.Add(new ContentProblem(table.Source.Path, line, message));
}
