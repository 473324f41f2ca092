using System.Buffers;
using System.Text;
using System.Text.Unicode;

namespace Wheelhouse.Frame;

/// <summary>Tables of texts: cells parted by commas, rows ended by CR LF, quotes round what holds either.</summary>
public static class CSVTool
{
    const int GBK = 936;

    /// <summary>Adds the file's rows below a node. It is read as UTF-8, or as GBK when it is none.</summary>
    public static void LoadCsv2WithPath(BaseData data, string path) =>
        ParsingCsv2String(data, Decode(File.ReadAllBytes(path)));

    /// <summary>Adds a child for each row, named by its first cell with "-" for "_", and below it its texts, named by the header.</summary>
    public static void ParsingCsv2String(BaseData data, string content)
    {
        var rows = GetDataList(content);
        foreach (var row in rows.Skip(1).Where(row => row[0] != ""))
        {
            string key = row[0].Replace('_', '-');
            var texts = data.CreatChildData(key, key);
            for (int column = 1; column < row.Count; column++)
            {
                if (column < rows[0].Count) texts.CreatChildData(rows[0][column], row[column]);
                else
                {
                    Debuger.LogWarning($"数据有错:表头长度:{rows[0].Count} 数据项长度:{row.Count}");
                    Debuger.LogWarning($"数据有错的内容:{row[column]}");
                }
            }
        }
    }

    /// <summary>The cells of each row. A last row without its line end counts only when its last cell holds something.</summary>
    public static List<List<string>> GetDataList(string data)
    {
        List<List<string>> rows = [];
        List<string> row = [];
        var cell = new StringBuilder();
        int quotes = 0;   // in this cell so far: an odd number means that it stands between quotes

        void EndCell()
        {
            row.Add(cell.ToString());
            cell.Clear();
            quotes = 0;
        }

        for (int i = 0; i < data.Length; i++)
        {
            if (data[i] == '"')
            {
                if (quotes > 0 && quotes % 2 == 0) cell.Append('"');
                quotes++;
            }
            else if (quotes % 2 == 1) cell.Append(data[i]);
            else if (data[i] == ',') EndCell();
            else if (data.AsSpan(i).StartsWith("\r\n"))
            {
                EndCell();
                rows.Add(row);
                row = [];
                i++;
            }
            else cell.Append(data[i]);
        }
        if (cell.Length > 0)
        {
            EndCell();
            rows.Add(row);
        }
        return rows;
    }

    static string Decode(byte[] bytes)
    {
        var text = new char[bytes.Length];
        return Utf8.ToUtf16(bytes, text, out _, out int length, replaceInvalidSequences: false, isFinalBlock: false) switch
        {
            OperationStatus.Done => new string(text, 0, length),
            OperationStatus.NeedMoreData => throw new InvalidDataException("非预期的byte格式"),   // it ends within a character
            _ => CodePagesEncodingProvider.Instance.GetEncoding(GBK)!.GetString(bytes),
        };
    }
}
