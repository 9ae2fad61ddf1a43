namespace Borvane.Network;

/// <summary>
/// The networked scenes that a client is in, one bit for each. The first bit is for objects that belong to none of them: every
/// client has those.
/// </summary>
internal sealed class Presence
{
    private uint invited = 1;

    /// <summary>The scenes whose objects the client has.</summary>
    public uint Present { get; private set; }

    /// <summary>The scenes whose objects it gets with the next batch.</summary>
    public uint Joining { get; private set; }

    public bool Includes(uint group) => ((Present | Joining) & group) != 0;

    /// <summary>Notes that the client is told to load a scene. False when it was told before or is in it already.</summary>
    public bool Invite(uint group)
    {
        if (((invited | Present | Joining) & group) != 0)
            return false;

        invited |= group;
        return true;
    }

    /// <summary>Notes that the client has loaded a scene. False when it was not told to.</summary>
    public bool Join(uint group)
    {
        if ((invited & group) == 0)
            return false;

        invited &= ~group;
        Joining |= group;
        return true;
    }

    /// <summary>Takes the client out of a scene. False when it was not in it.</summary>
    public bool Leave(uint group)
    {
        var wasThere = Includes(group);
        invited &= ~group;
        Present &= ~group;
        Joining &= ~group;
        return wasThere;
    }

    /// <summary>Call this when the objects of the joined scenes are sent.</summary>
    public void Settle()
    {
        Present = Present | Joining;
        Joining = 0;
    }
}
