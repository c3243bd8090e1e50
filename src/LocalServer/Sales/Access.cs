using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Sales;

/// <summary>Finds what a call names, if its caller may open it.</summary>
static class Access
{
    extension(Call call)
    {
        public bool MayOpen(Project project) =>
            call.Caller.MayOpen(project.StoreId, project.CustomerId, project.CreatorId, project.SalesRepId);

        public bool MayOpen(Proposal proposal) => call.Caller.MayOpen(proposal.StoreId, proposal.CustomerId, proposal.CreatorId);

        public Project Project(int id) => call.Opened(call.Store.Find<Project>(id));

        public Project Opened(Project? project) =>
            project is null ? throw Failure.NotFound("project")
            : call.MayOpen(project) ? project
            : throw Failure.Forbidden();

        public Room Room(int id)
        {
            var room = call.Store.Find<Room>(id) ?? throw Failure.NotFound("room");
            call.Project(room.ProjectId);
            return room;
        }

        public Design Design(int id)
        {
            var design = call.Store.Find<Design>(id) ?? throw Failure.NotFound("design");
            call.Project(design.ProjectId);
            return design;
        }

        public Proposal Proposal(int id)
        {
            var proposal = call.Store.Find<Proposal>(id) ?? throw Failure.NotFound("proposal");
            return call.MayOpen(proposal) ? proposal : throw Failure.Forbidden();
        }

        /// <summary>A customer deletes only what he has made himself. What staff have made for him is theirs too.</summary>
        public void MustHaveMade(Audited record)
        {
            if (!call.Caller.IsStaff && record.CreatorId != call.Caller.Id)
                throw Failure.Forbidden();
        }

        /// <summary>Lists show who changed something last in a project, whatever part of it that was.</summary>
        public void Touch(int projectId)
        {
            var project = call.Project(projectId);
            project.Changed(call.Caller);
            call.Store.Put(project);
        }
    }
}
