namespace Borvane.Engine;

/// <summary>
/// Numbers by the cells of the ground that they cover. The cells wrap around, so there is no edge: far apart places share
/// one, which costs a query a test and changes no answer.
/// </summary>
internal sealed class GroundCells
{
    public const float Size = 4;

    /// <summary>What lies farther out stands in the outermost cells.</summary>
    public const float Farthest = 1e6f;

    /// <summary>The list of what covers too many cells to stand in each; every query reads it.</summary>
    public const int Wide = Cells * Cells;

    private const int Cells = 64;
    private const int MostCellsEach = 256;
    private readonly int[] firsts = new int[Wide + 1];
    private Link[] links = new Link[256];
    private int count = 1;
    private int free;

    public static int Column(float position) => (int)MathF.Floor(position * (1 / Size));

    public static int CellAt(int x, int z) => (z & (Cells - 1)) * Cells + (x & (Cells - 1));

    public static Place PlaceOf(Bounds bounds)
    {
        var farthest = new Vector3(Farthest);
        var (min, max) = (Vector3.Clamp(bounds.Min, -farthest, farthest), Vector3.Clamp(bounds.Max, -farthest, farthest));
        return new(Column(min.X), Column(min.Z), Column(max.X), Column(max.Z));
    }

    /// <summary>What stands in a cell.</summary>
    public List In(int cell) => new(links, firsts[cell]);

    public void Enter(int number, Place place)
    {
        if (place.IsWide)
        {
            Enter(number, Wide);
            return;
        }

        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Enter(number, CellAt(x, z));
        }
    }

    public void Leave(int number, Place place)
    {
        if (place.IsWide)
        {
            Leave(number, Wide);
            return;
        }

        for (var z = place.FromZ; z <= place.ToZ; z++)
        {
            for (var x = place.FromX; x <= place.ToX; x++)
                Leave(number, CellAt(x, z));
        }
    }

    private void Enter(int number, int cell)
    {
        var link = free;
        if (link != 0)
            free = links[link].Next;
        else
            link = count++;

        if (link == links.Length)
            Array.Resize(ref links, link * 2);

        links[link] = new(number, firsts[cell]);
        firsts[cell] = link;
    }

    private void Leave(int number, int cell)
    {
        var before = 0;
        var link = firsts[cell];
        while (links[link].Number != number)
        {
            before = link;
            link = links[link].Next;
        }

        if (before == 0)
            firsts[cell] = links[link].Next;
        else
            links[before] = links[before] with { Next = links[link].Next };

        links[link] = new(0, free);
        free = link;
    }

    public readonly record struct Place(int FromX, int FromZ, int ToX, int ToZ)
    {
        public bool IsWide => ToX - FromX >= Cells || ToZ - FromZ >= Cells || (ToX - FromX + 1) * (ToZ - FromZ + 1) > MostCellsEach;

        /// <summary>The same cells, none of them twice.</summary>
        public Place Once() => this with { ToX = Math.Min(ToX, FromX + Cells - 1), ToZ = Math.Min(ToZ, FromZ + Cells - 1) };
    }

    /// <summary>One number in one cell, and where the next one of that cell stands.</summary>
    public readonly record struct Link(int Number, int Next);

    /// <summary>The numbers in one cell, for a loop.</summary>
    public ref struct List(Link[] links, int next)
    {
        public int Current { get; private set; }

        public readonly List GetEnumerator() => this;

        public bool MoveNext()
        {
            if (next == 0)
                return false;

            Current = links[next].Number;
            next = links[next].Next;
            return true;
        }
    }
}
