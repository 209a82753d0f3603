namespace Kelmora.Bases;

/// <summary>Pairs rows with columns so that the sum of all costs is the lowest.</summary>
internal static class Assignment
{
    /// <summary>
    /// Returns the column of each row. Rows are added one after another. Each new row takes the cheapest chain of changes to the
    /// existing pairs that ends at a free column.
    /// </summary>
    public static int[] Solve(int[,] costs)
    {
        var size = costs.GetLength(0);
        var rowPrice = new long[size + 1];
        var columnPrice = new long[size + 1];
        var rowOf = new int[size + 1];
        var cameFrom = new int[size + 1];
        var least = new long[size + 1];
        var isSeen = new bool[size + 1];
        for (var row = 1; row <= size; row++)
        {
            // Column 0 stands for the row that is being added.
            rowOf[0] = row;
            Array.Fill(least, long.MaxValue);
            Array.Clear(isSeen);
            var column = 0;
            while (rowOf[column] != 0)
            {
                isSeen[column] = true;
                var (at, step, next) = (rowOf[column], long.MaxValue, 0);
                for (var j = 1; j <= size; j++)
                {
                    if (isSeen[j])
                        continue;
                    var cost = costs[at - 1, j - 1] - rowPrice[at] - columnPrice[j];
                    if (cost < least[j])
                        (least[j], cameFrom[j]) = (cost, column);
                    if (least[j] < step)
                        (step, next) = (least[j], j);
                }
                for (var j = 0; j <= size; j++)
                    if (isSeen[j])
                    {
                        rowPrice[rowOf[j]] += step;
                        columnPrice[j] -= step;
                    }
                    else
                    {
                        least[j] -= step;
                    }
                column = next;
            }
            for (; column != 0; column = cameFrom[column])
                rowOf[column] = rowOf[cameFrom[column]];
        }
        var columns = new int[size];
        for (var j = 1; j <= size; j++)
            columns[rowOf[j] - 1] = j - 1;
        return columns;
    }
}
