namespace Borvane.Engine;

/// <summary>
/// A spatial hash: lists numbers by the ground cells that they cover. The cells wrap around, so there is no edge. Places that are
/// far apart share a cell, which costs a query one more test but doesn't change its result.
/// </summary>
internal sealed class GroundCells
{
    public const float Size = 4;

    /// <summary>Everything farther out is in the outermost cells.</summary>
    public const float Farthest = 1e6f;

    /// <summary>The list of everything that covers too many cells to be entered in each. Every query reads it.</summary>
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

    /// <summary>Returns the numbers in a cell.</summary>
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

        /// <summary>The same cells without duplicates, which occur when they wrap around.</summary>
        public Place Once() => this with { ToX = Math.Min(ToX, FromX + Cells - 1), ToZ = Math.Min(ToZ, FromZ + Cells - 1) };
    }

    /// <summary>A number in a cell's linked list, and the index of the next link.</summary>
    public readonly record struct Link(int Number, int Next);

    /// <summary>Enumerates the numbers in a cell.</summary>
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
