using System.Text;

namespace Wheelhouse.Frame;

/// <summary>Tables of texts: cells parted by commas, rows ended by CR LF, quotes round what holds either.</summary>
public static class CSVTool
{
    const int GBK = 936;
    const char ESCAPE_CHAR = '"', s_Separator = ',';

    /// <summary>Columns and rows that a table is taken to have. Their product is the room that is reserved for a cell.</summary>
    const int DEFAULT_COLUMN_COUNT = 50, DEFAULT_ROW_COUNT = 999;

    /// <summary>Names a node after a typed table among the program's resources, and adds its rows. Without the file, nothing.</summary>
    public static void LoadCsv1WithPath(BaseData data, string path)
    {
        string file = Path.Combine(Application.Current.Scene.Templates.Folder, path);
        if (!File.Exists(file)) return;
        data.Value = Path.GetFileNameWithoutExtension(file);
        ParsingCsv(data, File.ReadAllText(file));
    }

    /// <summary>
    /// Reads a table without quotes whose first line names the columns and whose second gives their types.
    /// Each further line becomes a child, named by the number in its first cell, with its other cells below it.
    /// </summary>
    public static void ParsingCsv(BaseData data, string content)
    {
        string[][] lines = [.. content.TrimEnd('\r', '\n').Split("\r\n").Select(static line => line.Split(s_Separator))];
        foreach (string[] cells in lines.Skip(2))
        {
            var row = DataTool.ParsingFormat(cells[0], "uint", cells[0], data);
            for (int column = 1; column < cells.Length; column++)
                DataTool.ParsingFormat(lines[0][column], lines[1][column], cells[column], row);
        }
    }

    /// <summary>Adds the file's rows below a node. It is read as UTF-8, or as GBK when it is none.</summary>
    public static void LoadCsv2WithPath(BaseData data, string path)
    {
        byte[] content = File.ReadAllBytes(path);
        bool isUtf8 = StringHelpers.GetFileEncodeType(content) == Encoding.UTF8.WebName;
        ParsingCsv2String(data, (isUtf8 ? Encoding.UTF8 : CodePagesEncodingProvider.Instance.GetEncoding(GBK)!).GetString(content));
    }

    /// <summary>Adds a child for each row, named by its first cell with "-" for "_", and below it its texts, named by the header.</summary>
    public static void ParsingCsv2String(BaseData data, string? content)
    {
        var rows = GetDataList(content);
        foreach (var row in rows.Skip(1).Where(row => row[0] != ""))
        {
            string key = row[0].Replace('_', '-');
            var texts = data.CreatChildData(key, key);
            for (int column = 1; column < row.Count; column++)
            {
                if (column < rows[0].Count)
                {
                    texts.CreatChildData(rows[0][column], row[column]);
                }
                else
                {
                    Debuger.LogWarning($"数据有错:表头长度:{rows[0].Count} 数据项长度:{row.Count}");
                    Debuger.LogWarning($"数据有错的内容:{row[column]}");
                }
            }
        }
    }

    /// <summary>The cells of each row. A last row without its line end counts only when its last cell holds something.</summary>
    public static List<List<string>> GetDataList(string? data)
    {
        List<List<string>> rows = [];
        if (data is null) return rows;
        List<string> row = [];
        var cell = new StringBuilder(DEFAULT_COLUMN_COUNT * DEFAULT_ROW_COUNT);
        int quotes = 0;   // in this cell so far: an odd number means that it stands between quotes

        void EndCell()
        {
            row.Add(cell.ToString());
            cell.Clear();
            quotes = 0;
        }

        for (int i = 0; i < data.Length; i++)
        {
            if (data[i] == ESCAPE_CHAR)
            {
                if (quotes > 0 && quotes % 2 == 0) cell.Append(ESCAPE_CHAR);
                quotes++;
            }
            else if (quotes % 2 == 1)
            {
                cell.Append(data[i]);
            }
            else if (data[i] == s_Separator)
            {
                EndCell();
            }
            else if (data.AsSpan(i).StartsWith("\r\n"))
            {
                EndCell();
                rows.Add(row);
                row = [];
                i++;
            }
            else
            {
                cell.Append(data[i]);
            }
        }
        if (cell.Length > 0)
        {
            EndCell();
            rows.Add(row);
        }
        return rows;
    }
}
