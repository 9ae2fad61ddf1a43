namespace Borvane.Engine;

/// <summary>
/// Finds the way to a destination. It only steers: the code that moves the object reads <see cref="DesiredVelocity"/> and sets
/// <see cref="NextPosition"/> each frame.
/// </summary>
public sealed class NavigationAgent : Component
{
    /// <summary>
    /// Metres from the mesh within which the agent counts as on it: walls push characters slightly off the mesh, and a leap may
    /// end in a nook that no path leads into.
    /// </summary>
    private const float Reach = 2;

    /// <summary>Metres from a turn of the path at which it counts as reached.</summary>
    private const float Turn = 0.1f;

    /// <summary>Metres from the path beyond which the agent looks for a new one.</summary>
    private const float Stray = 0.4f;

    private readonly List<Vector3> path = [];
    private Vector3 position;

    /// <summary>Its last position on the mesh.</summary>
    private Vector3 foothold;
    private int next;

    /// <summary>Whether it goes straight to its destination, over all obstacles.</summary>
    public bool Flies { get; init; }

    /// <summary>Metres a second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>Its real velocity, for other code to read. It does not affect the steering.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>The remaining distance at which the code that moves it should stop.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>Its current position, to be set each frame.</summary>
    public Vector3 NextPosition
    {
        get => position;
        set
        {
            position = value;
            Follow();
        }
    }

    /// <summary>The requested destination, or the nearest point of the mesh.</summary>
    public Vector3 Destination { get; private set; }

    public bool IsOnMesh => IsActiveAndEnabled && World.Navigation?.NearestPoint(position, Reach, out _) == true;

    public bool HasPath => path.Count > 0;

    /// <summary>Always false, because a path is ready when the call that asks for it returns.</summary>
    public bool IsPathPending => false;

    /// <summary>Metres along the path; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath)
                return 0;

            var distance = (path[next] - position).Flat().Length();
            for (var i = next + 1; i < path.Count; i++)
                distance += Vector3.Distance(path[i - 1], path[i]);

            return distance;
        }
    }

    /// <summary>Towards the next turn of the path, with the agent's speed; zero without one.</summary>
    public Vector3 DesiredVelocity => HasPath ? (path[next] - position).Flat().Unit() * Speed : Vector3.Zero;

    /// <summary>Finds a path. False when there is none, or when the agent is disabled or off the mesh.</summary>
    public bool SetDestination(Vector3 destination)
    {
        if (Flies && IsActiveAndEnabled)
        {
            Destination = destination;
            return FindPath();
        }

        if (!IsOnMesh || !World.Navigation!.NearestPoint(destination, float.PositiveInfinity, out var nearest))
            return false;

        Destination = nearest;
        return FindPath();
    }

    public void ClearPath()
    {
        path.Clear();
        next = 0;
    }

    protected override void Enabled() => position = foothold = Object.Position;

    protected override void Disabled() => ClearPath();

    private bool FindPath()
    {
        // The first point of the path is the agent's own position.
        next = 1;
        if (Flies)
        {
            path.Clear();
            path.AddRange([position, Destination with { Y = position.Y }]);
            return true;
        }

        if (World.Navigation?.FindPath(position, Destination, path) != true)
        {
            ClearPath();
            return false;
        }

        if ((path[0] - position).Flat().Length() <= Stray)
        {
            foothold = path[0];
            return true;
        }

        // The nearest point of the mesh may lie behind a wall, so the agent leaves a nook by the way it came.
        World.Navigation.FindPath(foothold, Destination, path);
        path.Insert(0, position);
        return true;
    }

    private void Follow()
    {
        if (!HasPath)
            return;

        while (next < path.Count - 1 && HasTurned())
            next++;

        if (DistanceToPath() > Stray)
            FindPath();
    }

    /// <summary>Whether the next turn lies behind it, or so near that it counts as reached.</summary>
    private bool HasTurned()
    {
        var corner = path[next];
        var away = (position - corner).Flat();
        return away.Length() < Turn || Vector3.Dot(away, (corner - path[next - 1]).Unit() + (path[next + 1] - corner).Unit()) > 0;
    }

    private float DistanceToPath() => (position - position.ClosestOnLine(path[next - 1], path[next])).Flat().Length();
}
