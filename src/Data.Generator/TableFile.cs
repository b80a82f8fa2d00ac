using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using Microsoft.CodeAnalysis;

namespace Ostra.Data.Generator;

/// <summary>Reads the table lists. A table with errors is reported and left out; the others are still generated.</summary>
sealed record TableFile(EquatableArray<Table> Tables, EquatableArray<Category> Categories, EquatableArray<Problem> Problems)
{
    public static TableFile Read(AdditionalText file, CancellationToken cancellation)
    {
        var reader = new Reader(file.Path);
        var lines = file.GetText(cancellation)?.Lines.Select(line => line.ToString()).ToArray() ?? [];
        switch (System.IO.Path.GetFileName(file.Path))
        {
            case "master.tsv": reader.ReadTables(lines, isPlayer: false); break;
            case "player.tsv": reader.ReadTables(lines, isPlayer: true); break;
            default: reader.ReadCategories(lines); break;
        }
        return new(new(reader.Tables), new(reader.Categories), new(reader.Problems));
    }

    sealed class Reader(string path)
    {
        static readonly string[] Types = ["INTEGER", "LONG", "REAL", "TEXT", "BOOLEAN"];
        public readonly List<Table> Tables = [];
        public readonly List<Category> Categories = [];
        public readonly List<Problem> Problems = [];
        readonly HashSet<string> _names = [];
        int _line;
        bool _isValid;

        void AddProblem(string text, int? line = null)
        {
            Problems.Add(new(path, line ?? _line, text));
            _isValid = false;
        }

        int Number(string text, string what)
        {
            if (int.TryParse(text, out var number) && number >= 0) return number;
            AddProblem($"{what} is \"{text}\", not a number of 0 or more");
            return 0;
        }

        bool Flag(string text, string what)
        {
            if (text is not ("true" or "false")) AddProblem($"{what} is \"{text}\", not true or false");
            return text == "true";
        }

        /// <summary>Reads the columns of all tables, one in each line. The cells are found by the names in the first line.</summary>
        public void ReadTables(string[] lines, bool isPlayer)
        {
            string[] names = lines.Length > 0 ? lines[0].Split('\t') : [];
            string[] cells = [];
            var columns = new List<Column>();
            Table? table = null;
            var start = 0;
            for (_line = 1; _line < lines.Length; _line++)
            {
                if (lines[_line].Length == 0) continue;
                cells = lines[_line].Split('\t');
                if (cells.Length != names.Length) { AddProblem($"{cells.Length} cells instead of {names.Length}"); continue; }
                // The list of player tables only names a table in its first line.
                var isNewTable = isPlayer ? Cell("table") != "" : Cell("table") != table?.Name;
                if (isNewTable)
                {
                    Finish();
                    start = _line;
                    _isValid = true;
                    table = isPlayer ? PlayerTable() : MasterTable();
                    if (!_names.Add(table.Pascal)) AddProblem($"table {table.Name} is declared twice");
                }
                if (table is null) { AddProblem("a column before the first table"); continue; }
                var column = new Column(Cell("column"), Cell("type"), Cell("constraint").Replace("(blank)", " "), Cell("default"),
                    Cell("deprecated_by"), Cell("stored_as"), Cell("note"));
                var givesDivision = isPlayer ? Cell("division_column") == "yes" : table.Divisions > 0 && column.Property == "DivisionIndex";
                if (givesDivision) table = table with { DivisionColumn = column.Name };
                Check(column);
                columns.Add(column);
            }
            Finish();

            // Some cells are only in one of the two lists.
            string Cell(string name)
            {
                var place = Array.IndexOf(names, name);
                return place < 0 ? "" : cells[place];
            }

            Table PlayerTable() => new(Cell("table"), IsPlayer: true, IsSingle: Flag(Cell("single"), "single"), IsBatch: Flag(Cell("batch"), "batch"),
                IsSafe: Flag(Cell("safe"), "safe"), Divisions: Number(Cell("divisions"), "divisions"),
                IsLogicalDelete: Flag(Cell("logical_delete"), "logical_delete"), Interfaces: "", DivisionColumn: "", Columns: default);

            Table MasterTable() => new(Cell("table"), IsPlayer: false, IsSingle: false, IsBatch: true, IsSafe: false,
                Divisions: Number(Cell("divisions"), "divisions"), IsLogicalDelete: false, Interfaces: Cell("interfaces"), DivisionColumn: "",
                Columns: default);

            void Check(Column column)
            {
                if (Cell("position") != columns.Count.ToString())
                    AddProblem($"position {Cell("position")} of {table.Name}.{column.Name} should be {columns.Count}");
                if (!Types.Contains(column.SqlType)) AddProblem($"{table.Name}.{column.Name} has the unknown type \"{column.SqlType}\"");
                if (columns.Count == 0 && (column.Name, column.SqlType) != ("id", "INTEGER"))
                    AddProblem($"{table.Name} does not begin with id INTEGER");
                if (columns.Any(other => other.Property == column.Property)) AddProblem($"{table.Name}.{column.Name} is declared twice");
            }

            void Finish()
            {
                if (table is null) return;
                if (table.Divisions > 0 && table.DivisionColumn == "")
                    AddProblem($"{table.Name} is divided, but no column gives the division", start);
                if (_isValid) Tables.Add(table with { Columns = new(columns) });
                columns.Clear();
            }
        }

        public void ReadCategories(string[] lines)
        {
            for (_line = 1; _line < lines.Length; _line++)
            {
                if (lines[_line].Length == 0) continue;
                var cells = lines[_line].Split('\t');
                if (cells.Length != 4) { AddProblem($"{cells.Length} cells instead of 4"); continue; }
                if (!_names.Add(cells[0])) { AddProblem($"category {cells[0]} is declared twice"); continue; }
                var divisions = new Dictionary<string, (int First, int Last)>();
                foreach (var part in cells[3].Split([','], StringSplitOptions.RemoveEmptyEntries))
                {
                    var words = part.Split(':', '-');
                    if (words.Length != 3) { AddProblem($"\"{part}\" is not table:first-last"); continue; }
                    divisions[words[0]] = (Number(words[1], "first division"), Number(words[2], "last division"));
                }
                var fillings = cells[2].Split(',').Select(table =>
                    divisions.TryGetValue(table, out var range) ? new Filling(table, range.First, range.Last) : new Filling(table, 0, 0));
                Categories.Add(new(cells[0], cells[1], new(fillings), path, _line));
            }
        }
    }
}
